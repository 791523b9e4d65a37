#pragma once

#include "data/rows/SystemRows.h"
#include "quests/orders/AOrderModel.h"

/// The order that is paid for watching an advert, and then rests for a while. The server doesn't know it: the
/// tables say what it pays, and this device remembers how long it rests.
class AdOrderModel : public AOrderModel {
public:
    /// Row of `AdSettingList`.
    static constexpr std::int32_t AdOrderPkey = 143000001;

    AdOrderModel();

    const std::optional<OrderList>& orderList() const override { return _orderList; }
    std::span<const Protocol::Data::OrderCondition> orderConditons() const override { return {}; }
    Protocol::eCurrencyType autoRewardCurrencyType() const override { return Protocol::eCurrencyType::Coin; }
    /// Never that of a slot.
    std::uint8_t orderIndex() const override { return 255; }
    /// `None` while there is no advert for the player.
    eOrderStatus OrderStatus() const override;
    bool extraGold() const override { return false; }
    bool extraExp() const override { return false; }
    std::vector<Reward> recordRewards() const override;

    /// As it was when last looked at, adverts or not.
    eOrderStatus lastStatus() const { return _orderStatus; }
    void renewStatus() const;

    /// Server time in milliseconds until which it rests; 0 when it was never used. It is stored.
    std::uint64_t GaveUpCooldown() const { return _gaveUpCooldown; }
    void SetGaveUpCooldown(std::uint64_t end);
    /// When a rest that begins now is over.
    static std::uint64_t EndOfRest();

    std::optional<AdSettingList> _adSetting;

private:
    std::optional<OrderList> _orderList;
    std::uint64_t _gaveUpCooldown = 0;
    mutable eOrderStatus _orderStatus = eOrderStatus::None;
    mutable std::optional<std::vector<Reward>> _recordRewards;
};
