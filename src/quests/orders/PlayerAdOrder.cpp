/*
 * Keeps the player's single advert order and the timer for its rest. Completing the order begins a
 * rest; when the timer fires, the status is renewed, and once it is no longer on cooldown
 * onAdOrderCooldownEndEvent is raised.
 */
#include "quests/orders/PlayerAdOrder.h"

#include "engine/core/Log.h"
#include "events/QuestEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerPart.h"
#include "session/TimeComponent.h"

PLAYER_PART(PlayerAdOrder);

const std::shared_ptr<AdOrderModel>& PlayerAdOrder::adOrderData() {
    if (!_adOrderData) {
        _adOrderData = std::make_shared<AdOrderModel>();
        // The model must be stored before this call, which asks for adOrderData again and would
        // otherwise recurse.
        checkAdOrderCooldownTimer();
    }
    return _adOrderData;
}

void PlayerAdOrder::OnAdOrderComplete() {
    adOrderData()->SetGaveUpCooldown(AdOrderModel::EndOfRest());
    checkAdOrderCooldownTimer();
    ZOREvent::Raise(RequestOrderBuildingPerform{true});
}

void PlayerAdOrder::checkAdOrderCooldownTimer() {
    const AdOrderModel& order = *adOrderData();
    if (order.lastStatus() != eOrderStatus::Cooldown) return _adOrderCooldownTimer.Cancel();
    // In milliseconds, while the timer takes seconds: 90500 left becomes 90.5.
    const auto remaining = static_cast<std::int64_t>(order.GaveUpCooldown() - TimeComponent::GetServerTime());
    // Whoever waits for its end already hears of it in a moment.
    if (remaining <= 0) return Log::Error("廣告訂單狀態為冷卻中，冷卻結束時間點卻在過去！");
    _adOrderCooldownTimer.Cancel();
    LookAgainIn(static_cast<float>(remaining) / 1000);
}

void PlayerAdOrder::LookAgainIn(float seconds) {
    _adOrderCooldownTimer = CallLater(
        Callback<void()>(+[] { PlayerData::Of<PlayerAdOrder>().onAdOrderCooldownTimerUpdate(); }), seconds);
}

void PlayerAdOrder::onAdOrderCooldownTimerUpdate() {
    adOrderData()->renewStatus();  // also while there are no adverts
    // The timer can fire a little before the rest is over, so it looks again every 0.1 seconds.
    if (adOrderData()->OrderStatus() == eOrderStatus::Cooldown) return LookAgainIn(0.1f);
    onAdOrderCooldownEndEvent();
}
