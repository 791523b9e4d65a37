/*
 * Shows the galleon's order as a ship that comes, lies there and sails. checkStep() compares the
 * order's state with what is shown and picks the next animation, setStateAndPlayAnim() loads the
 * model when it is first needed, and playAnim() calls checkStep() again when an animation has
 * ended. So a change of state is played as a chain of steps. While a step is loading or playing
 * IsBusy() turns other calls away; nothing is lost by it, since the end of the step looks at the
 * state afresh.
 */
#include "bigmap/galleon/GalleonPrefabContent.h"

#include "bigmap/galleon/PlayerGalleon.h"
#include "common/AnimUtility.h"
#include "data/LoadFileManager.h"
#include "engine/core/Log.h"
#include "engine/motion/Animator.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"

COMPONENT(GalleonPrefabContent);

using Protocol::Outer::GalleonOrder::eGalleonOrderState;
using State = GalleonPrefabContent::GalleonPrefabState;

namespace {

// The enum's value is the index, so the names have to stand in the enum's order. The entry for
// `Null` only keeps the others in place.
const char* NameOfState(State state) {
    constexpr const char* names[] = {"Null", "SW_switch01_idle", "SW_switch02_on", "SW_switch03_idle",
                                     "SW_switch02_off"};
    return names[static_cast<int>(state)];
}

/// What is shown next, after that; `Null` for nothing new.
State NextWhileDoing(State shown) {
    if (shown == State::SW_switch03_idle) return State::Null;
    return shown == State::SW_switch02_on ? State::SW_switch03_idle : State::SW_switch02_on;
}
// The way back: a ship that lies there or is coming goes to `SW_switch02_off`, then to
// `SW_switch01_idle`, and there the chain ends.
State NextWhileAway(State shown) {
    if (shown == State::Null || shown == State::SW_switch01_idle) return State::Null;
    return shown == State::SW_switch02_off ? State::SW_switch01_idle : State::SW_switch02_off;
}

}  // namespace

void GalleonPrefabContent::Bind(Binder& bind) {
    BIND_FIELDS(bind, _prefabPath);
}

void GalleonPrefabContent::Start() {
    if (!CacheLoginData::IsSelfVillage()) return;
    auto& galleon = PlayerData::Of<PlayerGalleon>();
    galleon.checkGalleonState(
        false,
        {this, [this](bool isUpToDate) {
             // Data that is out of date is still shown. Only when there is none does the ship wait
             // for its creation.
             auto& player = PlayerData::Of<PlayerGalleon>();
             if (isUpToDate || player.galleonData)
                 checkStep(false);
             else
                 player.OnCreateGalleonDataEvent.Add({this, &GalleonPrefabContent::OnCreateGalleonDataEvent});
         }});
}

void GalleonPrefabContent::OnCreateGalleonDataEvent(bool isTutorialCheck) {
    if (PlayerData::Of<PlayerGalleon>().galleonSystemIsEnabledOnAppStart) checkStep(isTutorialCheck);
}

void GalleonPrefabContent::checkStep(bool withAnim) {
    if (IsBusy()) return;
    PlayerGalleonOrderData& data = *PlayerData::Of<PlayerGalleon>().galleonData;
    // This runs at every step, but the listener may be added only once, or each change would be
    // heard several times.
    if (!std::exchange(_registedGalleonDataEvent, true))
        data.onChangeStateEvent.Add({this, &GalleonPrefabContent::GalleonData_onChangeStateEvent});
    const bool isThere = data.state() == eGalleonOrderState::Doing;
    if (!isThere && !data.isCooldown()) Log::Error("例外的帆船訂單狀態：{}", TextOf(data.state()));
    if (withAnim)
        setStateAndPlayAnim(isThere ? NextWhileDoing(_viewState) : NextWhileAway(_viewState));
    else
        setStateAndPlayAnim(isThere ? State::SW_switch03_idle : State::SW_switch01_idle);
}

void GalleonPrefabContent::setStateAndPlayAnim(State state) {
    if (IsBusy() || state == State::Null) return;
    // Kept before the loading starts, because HandleLoaded() plays whatever stands here.
    _viewState = state;
    if (_prefabAnim) return playAnim(NameOfState(state));
    // With no ship to show, the model needn't be loaded yet.
    if (state == State::SW_switch01_idle) return;
    _isLoadingPrefab = true;
    LoadFileManager::LoadAndInstantiate<Object>(_prefabPath, object)
        .Completed.Add({this, &GalleonPrefabContent::HandleLoaded});
}

void GalleonPrefabContent::HandleLoaded(Object* ship) {
    if (!ship) {
        Log::Error("there is no galleon at {}", _prefabPath);
        return object->Destroy();
    }
    // Has to be cleared before checkStep() below, which would otherwise find the component busy
    // and return.
    _isLoadingPrefab = false;
    _prefabAnim = ship->GetBelow<Animator>(true);
    if (!_prefabAnim) {
        Log::Error("the galleon {} has no Animator", _prefabPath);
        // Nothing here resets this flag, so IsBusy() holds from now on and the model is left as it
        // is.
        _cantControlPrefab = true;
        return;
    }
    playAnim(NameOfState(_viewState));
    checkStep(true);  // the state may have changed meanwhile
}

void GalleonPrefabContent::playAnim(const std::string& animName) {
    float seconds = 0;
    bool isLoop = false;
    _isPlayingNotLoopAnim = true;  // first: nobody sees a hidden ship move, so that its end comes at once
    const bool isPlayed = AnimUtility::PlayAnimAndDisableWhenEnd(_prefabAnim, animName, seconds, isLoop, 0, 0,
                                                                 {this, [this] {
                                                                      _isPlayingNotLoopAnim = false;
                                                                      checkStep(true);
                                                                  }});
    // A loop has no end that would clear the flag, and the component would stay busy through every
    // later change of state.
    if (isLoop || !isPlayed) _isPlayingNotLoopAnim = false;
    if (!isPlayed) _cantControlPrefab = true;
}
