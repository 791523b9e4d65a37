// A gift pack that is offered during a cut-scene is shown afterwards.

#include <utility>

#include "events/ShopEvents.h"
#include "events/WorldEvents.h"
#include "events/ZOREvent.h"

static std::int32_t _keepTriggerPackPKey = 0;  // the last one offered; 0: none

static void KeepOffer(const OnUpdateTriggerPack& offer) {
    _keepTriggerPackPKey = offer.TriggerPackPKey;
}
static void ShowOffer(const OnCutSceneEnded&) {
    if (const std::int32_t pack = std::exchange(_keepTriggerPackPKey, 0); pack > 0)
        ZOREvent::Raise(RequestOpenInGameShop{eInGameShopType::TriggerPack, pack});
}
[[maybe_unused]] static const bool listens = (ZOREvent::Register<OnUpdateTriggerPack>(&KeepOffer),
                                              ZOREvent::Register<OnCutSceneEnded>(&ShowOffer), true);
