// A gift pack that is offered during a cut-scene is shown afterwards.

#include <utility>

#include "engine/core/time/Timers.h"
#include "events/ShopEvents.h"
#include "events/WorldEvents.h"
#include "events/ZOREvent.h"
#include "session/StateManager.h"

static std::int32_t _keepTriggerPackPKey = 0;  // the last one offered; 0: none

static void KeepOffer(const OnUpdateTriggerPack& offer) {
    _keepTriggerPackPKey = offer.TriggerPackPKey;
}
/// A cut-scene may have ended because the player leaves the place: then the offer waits for the next one.
static void ShowOffer() {
    if (_keepTriggerPackPKey <= 0 || !StateManager::IsState<StateBasicControl>()) return;
    ZOREvent::Raise(
        RequestOpenInGameShop{eInGameShopType::TriggerPack, std::exchange(_keepTriggerPackPKey, 0)});
}
static void HandleCutSceneEnded(const OnCutSceneEnded&) {
    CallLater(&ShowOffer, 0);
}
[[maybe_unused]] static const bool listens =
    (ZOREvent::Register<OnUpdateTriggerPack>(&KeepOffer),
     ZOREvent::Register<OnCutSceneEnded>(&HandleCutSceneEnded), true);
