#pragma once

#include <optional>
#include <span>
#include <vector>

#include "data/resources/ResData.h"
#include "data/rows/QuestsRows.h"
#include "protocol/records/OrderRecords.h"

enum class eOrderStatus : std::int32_t {
    None,    // no order
    Active,  // one that can be fulfilled
    Cooldown
};

/// The values of `OrderList.OrderQuality`, the best first.
enum class eOrderQuality : std::int32_t { None, S, A, B, C };

/// An order as all windows see it: one of the player's own, the one that is paid for an advert, or another
/// player's who asks for help.
class AOrderModel {
public:
    virtual ~AOrderModel() = default;

    /// None when there is no order, or none that the tables know.
    virtual const std::optional<OrderList>& orderList() const = 0;
    /// Empty places among them ask for nothing. No places at all: the order isn't fulfilled with things.
    virtual std::span<const Protocol::Data::OrderCondition> orderConditons() const = 0;
    /// What it pays beside coins; `Coin` for nothing.
    virtual Protocol::eCurrencyType autoRewardCurrencyType() const = 0;
    /// Its slot.
    virtual std::uint8_t orderIndex() const = 0;
    virtual eOrderStatus OrderStatus() const = 0;
    /// Whether the worth of the things was added to money or experience that the order pays in any case.
    virtual bool extraGold() const = 0;
    virtual bool extraExp() const = 0;
    /// What the player gets for it today.
    virtual std::vector<Reward> recordRewards() const = 0;

    /// What it asks for, each thing once.
    const std::vector<ResData>& conditionDatas() const;
    static std::vector<ResData> CheckConditions(std::span<const Protocol::Data::OrderCondition> conditions);

    /// The same kind of order in the same slot.
    bool checkEquals(const AOrderModel* other) const;

private:
    mutable std::optional<std::vector<ResData>> _conditionDatas;
};
