#pragma once

#include "quests/orders/AOrderModel.h"

/// A slot of the player's own board.
class PlayerOrderModel : public AOrderModel {
public:
    PlayerOrderModel(std::uint8_t orderIndex, const Protocol::Data::Order& order);

    const std::optional<OrderList>& orderList() const override { return _orderList; }
    std::span<const Protocol::Data::OrderCondition> orderConditons() const override {
        return _order.OrderConditon;
    }
    Protocol::eCurrencyType autoRewardCurrencyType() const override { return _order.AutoRewardCurrencyType; }
    std::uint8_t orderIndex() const override { return _orderIndex; }
    eOrderStatus OrderStatus() const override;
    bool extraGold() const override { return BaseRewards().extraGold; }
    bool extraExp() const override { return BaseRewards().extraExp; }
    /// With the player's bonuses.
    std::vector<Reward> recordRewards() const override;

    const Protocol::Data::Order& order() const { return _order; }
    /// The player has given the order up.
    void SetAbortOrder(const Protocol::Outer::Order::RequestAbortOrder& data);
    void SetIsHelp(bool isHelp) { _order.IsHelp = isHelp; }

    /// The order has been delivered, or the next one asked or paid for, and the server hasn't answered yet.
    bool isLoading = false;

private:
    /// What the tables pay for it.
    struct Base {
        std::vector<Reward> rewards;
        bool extraGold = false, extraExp = false;
    };
    const Base& BaseRewards() const;
    Base checkBaseReward() const;

    Protocol::Data::Order _order;
    std::optional<OrderList> _orderList;
    std::uint8_t _orderIndex;
    mutable std::optional<Base> _baseRecordRewards;
};
