// What can be done with an order.

#include "buying/adverts/AdMobManager.h"
#include "engine/core/Log.h"
#include "events/QuestEvents.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/cards/MeishiRequests.h"
#include "player/items/ItemRoom.h"
#include "quests/orders/OrderRequests.h"
#include "quests/orders/PlayerOrders.h"
#include "quests/orders/window/UIOrder.h"
#include "ui/UIManager.h"
#include "ui/confirm/CheckItemCostUtility.h"
#include "ui/dialog/UIPromptMessage.h"

using CheckItemCostUtility::CheckCostItemResult;

// The message for a request that came back without an answer; giving up an order and helping with
// one both use it.
constexpr std::int32_t thatFailed = 1810056;

static PlayerOrders& OwnOrders() {
    return PlayerData::Of<PlayerOrders>();
}

// Both boards count their slots from 0, so the index alone does not say whose order is meant; the
// village the player stands in decides which board is asked.
std::uint32_t UIOrder::GetHelpPlayerId(std::uint8_t orderIndex) {
    return CacheLoginData::IsSelfVillage() ? OwnOrders().GetHelpPlayerId(orderIndex)
                                           : OwnOrders().GetVillageOrderHelpPlayerId(orderIndex);
}

// Either closes an order that a helper has fulfilled, which costs nothing, or checks the cost and
// delivers it. Both ways end in WaitForAnswer, so that nothing else is asked about the slot before
// the server has replied. A model that is still loading is left alone.
void UIOrder::Deal_CompleteOrder(std::uint8_t orderIndex, bool doubleReward) {
    constexpr std::int32_t noMoreToday = 1810260;
    const auto order = OwnOrders().GetPlayerSingleOrderData(orderIndex);
    if (!order || order->isLoading) return;
    if (order->order().IsHelp && OwnOrders().IsOrderBeHelped(orderIndex)) {
        if (!ItemRoom::CheckStorageSizeEnought(order->recordRewards(), true)) return;
        ZORProtocol::Request_Q_HelpOrderClose(orderIndex);
        return OwnOrders().WaitForAnswer(orderIndex);
    }
    // The count is compared again after the refresh because BeginDay sets it back to 0. With a
    // limit of 10, a count of 9 still passes and 10 is refused.
    if (OwnOrders().IsDailyOrderLimit()) OwnOrders().CheckOrderRefresh();  // the next day may have begun
    if (OwnOrders().IsDailyOrderLimit()) return UIPromptMessage::CenterMsg(noMoreToday);
    // The lambda holds its own share of the order, so the model stays alive even if the slot gets
    // another one before the cost check calls back.
    const auto deliver = [=](CheckCostItemResult result) {
        if (result != CheckCostItemResult::ContinueCost ||
            !ItemRoom::CheckStorageSizeEnought(order->recordRewards(), true))
            return;
        // An order still offered for help is withdrawn first, and its completion is sent after
        // that.
        if (order->order().IsHelp) ZORProtocol::Request_Q_HelpOrderRemove(orderIndex);
        ZOREvent::Raise(OnOrderDelivering{order->order().PKeyOrder});
        ZORProtocol::Request_Q_CompleteOrder(orderIndex, doubleReward);
        OwnOrders().WaitForAnswer(orderIndex);
    };
    // The callback hangs on the UIManager because this method is static and has no window of its
    // own.
    CheckItemCostUtility::Check(order->conditionDatas(), true, true, {}, {UIManager::instance(), deliver});
}

/// The player has watched an advert for twice the reward of the order on show.
static void DeliverDoubled() {
    const auto& order = UIOrder::NowOrderModel();
    if (!order) return Log::Error("沒有目標訂單資料！");
    UIOrder::Deal_CompleteOrder(order->orderIndex(), true);
}
// Nothing reads this object. Its construction hands over the advert type together with the
// function, so it must stay although it looks idle.
static const AdReward doubled(eAdType::OrderDouble, &DeliverDoubled);

void UIOrder::Deal_GiveUpOrder(const PlayerOrderModel& model) {
    if (model.OrderStatus() != eOrderStatus::Active || model.isLoading) return;  // its page still turns away
    if (model.order().IsHelp) ZORProtocol::Request_Q_HelpOrderRemove(model.orderIndex());
    // Only an empty answer is dealt with here. A successful one reaches the window as
    // OnAbortOrderSuccess, for which RegisterEvent listens.
    const auto tell = [](std::optional<Protocol::Outer::Order::RequestAbortOrder> answer) {
        if (!answer) UIPromptMessage::CenterMsg(thatFailed);
    };
    ZORProtocol::Request_Q_AbortOrder(model.orderIndex(), {UIManager::instance(), tell});
}

// Passes no callback: the window redraws on OnHelpOrderAddSuccess.
void UIOrder::Deal_HelpOrderAdd(const PlayerOrderModel& model) {
    if (model.isLoading) return;
    if (model.order().IsHelp) return Log::Error("This order is already help");
    ZORProtocol::Request_Q_HelpOrderAdd(model.orderIndex());
}

void UIOrder::Deal_HelpOrderAssist(std::uint8_t orderIndex, Callback<void()> onSuccessEndFunc) {
    constexpr std::int32_t notFulfilled = 1620005;
    const auto order = OwnOrders().GetSingleHelpOrderData(orderIndex);
    // A missing or already fulfilled order means that the list held here is out of date, so the
    // whole list is fetched again.
    if (!order || order->order().AssistPlayerId != 0) {
        Log::Error("This order is already help");
        return RegetOtherPlayerOrderList();
    }
    const auto answered = [=, this](std::optional<Protocol::Outer::Order::A_HelpOrderAssist> answer) {
        // Comes before the check of the answer, so that storage changes are followed again after a
        // failure too.
        _enableDealItemChangedEvent = true;
        if (!answer) {
            UIPromptMessage::CenterMsg(thatFailed);
            return RegetOtherPlayerOrderList();
        }
        SendServerToGetSocial(eMeishiSocialType::OrderHelp, {GetHelpPlayerId(orderIndex)});
        displayOrder(_NowOrderModel, true, true);
        renewScrollItem(false);
        onSuccessEndFunc();
    };
    const auto help = [=, this](CheckCostItemResult result) {
        if (result == CheckCostItemResult::CancelCost) return;  // all is there
        // Of the results, a cancel ends silently, a go-ahead sends the request, and whatever else
        // remains tells the player that the conditions are not met.
        if (result != CheckCostItemResult::ContinueCost) return UIPromptMessage::CenterMsg(notFulfilled);
        // Keeps HandleStorageItemModified from redrawing the page while the answer is on its way;
        // the answer redraws it with a page turn of its own.
        _enableDealItemChangedEvent = false;
        ZORProtocol::Request_Q_HelpOrderAssist(CacheLoginData::VillageOwnerId, orderIndex, {this, answered});
    };
    // Bound to this window, unlike the delivery, because both lambdas use its members.
    CheckItemCostUtility::CheckConditions(order->orderConditons(), {}, {this, help});
}

void UIOrder::RegetOtherPlayerOrderList() {
    if (CacheLoginData::IsSelfVillage()) return Log::Error("無法在自己村莊拿其他玩家訂單！");
    OwnOrders().ClearVillageHelpOrders();
    const auto openAgain = [](const std::optional<Protocol::Outer::Order::A_HelpOrderGetList>&) {
        // Opening anew runs the check in Show again, so the board stays closed with a message if
        // no order is left. The answer's content is not looked at, hence this also happens after a
        // failure.
        UIManager::CloseUI<UIOrder>();
        UIManager::OpenUI<UIOrder>();
    };
    ZORProtocol::Request_Q_HelpOrderGetList(CacheLoginData::VillageOwnerId,
                                            {UIManager::instance(), openAgain});
}
