/*
 * Wraps one help order sent by the server. The getters read a private copy, in which only the
 * helper's id can change later. The status and the two extra flags are constants, since the worth
 * of the goods is never added to this reward.
 */
#pragma once

#include "quests/orders/AOrderModel.h"

/// An order of the village being visited, whose owner asks for help. It pays whoever helps.
class HelperOrderModel : public AOrderModel {
public:
    HelperOrderModel(std::uint8_t orderIndex, const Protocol::Data::HelpOrder& order);

    const std::optional<OrderList>& orderList() const override { return _orderList; }
    // The span looks into `_order`, so it must not outlive this model.
    std::span<const Protocol::Data::OrderCondition> orderConditons() const override {
        return _order.OrderConditon;
    }
    Protocol::eCurrencyType autoRewardCurrencyType() const override { return _order.AutoRewardCurrencyType; }
    std::uint8_t orderIndex() const override { return _orderIndex; }
    /// Also without an order: ask for `order().PKeyOrder`.
    eOrderStatus OrderStatus() const override { return eOrderStatus::Active; }
    bool extraGold() const override { return false; }
    bool extraExp() const override { return false; }
    std::vector<Reward> recordRewards() const override;

    const Protocol::Data::HelpOrder& order() const { return _order; }
    void SetAssistPlayerId(std::uint32_t assistPlayerId) { _order.AssistPlayerId = assistPlayerId; }

private:
    Protocol::Data::HelpOrder _order;
    // Empty when the order has no key, so test it before reading the row.
    std::optional<OrderList> _orderList;
    std::uint8_t _orderIndex;
    mutable std::optional<std::vector<Reward>> _recordRewards;
};
