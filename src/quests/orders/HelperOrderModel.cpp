/*
 * Looks up the order's row once, on construction, and works out the helper's reward when it is
 * first asked for.
 */
#include "quests/orders/HelperOrderModel.h"

#include "data/GameDataManager.h"

HelperOrderModel::HelperOrderModel(std::uint8_t orderIndex, const Protocol::Data::HelpOrder& order)
    : _order(order), _orderIndex(orderIndex) {
    if (order.PKeyOrder > 0) _orderList = GameDataManager::GetData<OrderList>(order.PKeyOrder, Key::Full);
}

std::vector<Reward> HelperOrderModel::recordRewards() const {
    // An empty list is cached too: the optional tells whether the work is done.
    if (!_recordRewards)
        _recordRewards = _orderList ? RewardService::GetRewards(_orderList->AssistReward, true, false)
                                    : std::vector<Reward>();
    return *_recordRewards;
}
