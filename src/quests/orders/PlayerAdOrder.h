#pragma once

#include <memory>

#include "engine/core/life/Signal.h"
#include "engine/core/time/Timers.h"
#include "quests/orders/AdOrderModel.h"

/// The player's advert order and its rest: `PlayerData::Of<PlayerAdOrder>()`.
class PlayerAdOrder {
public:
    /// Made when somebody first asks.
    const std::shared_ptr<AdOrderModel>& adOrderData();

    /// The player has been paid for the advert.
    void OnAdOrderComplete();
    /// Waits for the end of a rest, if there is one.
    void checkAdOrderCooldownTimer();
    Signal<> onAdOrderCooldownEndEvent;

private:
    void LookAgainIn(float seconds);
    void onAdOrderCooldownTimerUpdate();

    std::shared_ptr<AdOrderModel> _adOrderData;
    DelayedCall _adOrderCooldownTimer;
};
