// A pack that begins with a new level, or during a cut-scene, is shown once that is over: whichever ends
// first.

#include <utility>

#include "engine/core/time/Timers.h"
#include "events/RegEvent.h"
#include "events/ShopEvents.h"
#include "events/WorldEvents.h"
#include "player/PlayerData.h"
#include "player/levelup/LevelUps.h"
#include "session/StateManager.h"
#include "shop/store/DepositactiveData.h"
#include "shop/store/UIIngameshop.h"
#include "ui/TutorialManager2.h"
#include "ui/UIManager.h"
#include "world/scenes/SignalController.h"

static std::int32_t _keepTriggerPackPKey = 0;  // the last one that began; 0: none

/// Both may end because the player leaves the place: then the pack waits for the next one. A lesson isn't
/// disturbed; the main screen offers the pack, too.
static void checkHasTriggerPack() {
    const bool isBusy = SignalController::isPlay() || TutorialManager2::CheckTeaching() ||
                        !TutorialManager2::checkSystemPassTeachLock(TutorialSystemLockType::Mall) ||
                        !StateManager::IsState<StateBasicControl>();
    if (_keepTriggerPackPKey <= 0 || isBusy) return;
    const std::int32_t page = std::exchange(_keepTriggerPackPKey, 0);
    const auto* pack = PlayerData::Of<DepositactiveData>().GetTriggerGiftPack(page);
    if (pack && !pack->IsOver()) UIManager::OpenUI<UIIngameshop>(eInGameShopType::TriggerPack, page);
}

static void HandleUpdateTriggerPack(const OnUpdateTriggerPack& offer) {
    _keepTriggerPackPKey = offer.TriggerPackPKey;
    PlayerData::Of<LevelUps>().OnTurnOnFeatureFlagChange(&checkHasTriggerPack, false);
}

static const RegEvent offerListeners[] = {
    &HandleUpdateTriggerPack,
    +[](const OnCutSceneEnded&) { CallLater(&checkHasTriggerPack, 0); },
};
