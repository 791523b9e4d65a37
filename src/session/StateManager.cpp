/*
 * Keeps the current state and replaces it by name. `STATE` lines fill a table of makers; `Change`
 * ends the old state, makes the new one and starts `Begin`, which calls `Init` as soon as no more
 * than one scene is loaded. `Update` reaches a state only after its `Init` has returned, and
 * `LateUpdate` lets go of those that have ended.
 */
#include "session/StateManager.h"

#include <map>
#include <utility>

#include "engine/assets/Assets.h"
#include "engine/core/Binder.h"
#include "engine/core/Log.h"
#include "engine/core/Scene.h"
#include "engine/core/life/Guarded.h"
#include "engine/render/Screen.h"
#include "engine/script/Script.h"
#include "engine/sound/SoundSource.h"
#include "engine/system/Settings.h"
#include "render/GraphicsPreference.h"
#include "session/StateCoroutine.h"
#include "ui/UIManager.h"

COMPONENT(StateManager);

/// Does nothing.
class StateEmpty : public StateBase {};
STATE(StateEmpty);

namespace {

using MakeState = std::unique_ptr<StateBase> (*)();

// A local static, because `STATE` lines in other source files may register before this file's own
// statics are made.
std::map<std::string_view, MakeState>& Kinds() {
    static std::map<std::string_view, MakeState> kinds;
    return kinds;
}

}  // namespace

void RegisterState(std::string_view name, MakeState make) {
    Kinds()[name] = make;
}

StateBase* StateManager::state() {
    return instance() ? instance()->_state.get() : nullptr;
}

bool StateManager::ChangeState(std::string_view next, bool reset) {
    if (StateManager* manager = instance()) return manager->Change(next, reset);
    Log::Error("No StateManager to change to {}", next);
    return false;
}

bool StateManager::Change(std::string_view next, bool reset) {
    State preState;
    if (_state && _state->_name == next) {
        if (reset) {
            // Holds the state while `Reset` runs, which may itself ask for a change.
            const State current = _state;
            current->Reset();
            return true;
        }
        // Here `_state` is null before `Del` runs, and `preState` stays empty, so the fresh
        // object's `Init` gets null.
        End(std::exchange(_state, nullptr));
    }
    // Looked up before a different state is ended: an unknown name leaves the current one running.
    const auto kind = Kinds().find(next);
    if (kind == Kinds().end()) {
        Log::Error("There is no game state {}", next);
        return false;
    }
    if (_state) {
        preState = _state;
        End(_state);
    }
    GraphicsPreference::SetQuality(Settings::GetInt("quality"));
    _state = kind->second();
    _state->_name = kind->first;
    // Must come before `StartRoutine`: with one scene loaded `Begin` runs through at once and sets
    // this to true.
    _isInitialised = false;
    StartRoutine(Begin(_state, preState));
    Log::Info("ChangeState:<color=blue>{}</color>", next);
    return true;
}

void StateManager::End(State ended) {
    if (UIManager* windows = UIManager::instance()) windows->UnloadOther();
    if (StateCoroutine* routines = StateCoroutine::instance()) routines->StopRoutines();
    // An exception in `Del` stops here, so the state's life still ends and it is still kept for
    // `LateUpdate`.
    Guarded("Del", object, [&] { ended->Del(); });
    ended->EndLife();
    _ended.push_back(std::move(ended));
}

Routine StateManager::Begin(State begun, State preState) {
    while (Scene::Count() > 1) {
        co_await EndOfFrame();
        // Another change came during the wait, and this state never gets its `Init`. The
        // comparison by address holds because `begun` keeps the object alive, so a newer state
        // can't take its place in memory.
        if (_state != begun) co_return;
    }
    Assets::FreeUnused();
    begun->Init(preState.get());
    if (_state == begun) _isInitialised = true;  // its `Init` may have led on
}

void StateManager::Bind(Binder& bind) {
    BIND_FIELDS(bind, startStateName);
}

void StateManager::Created() {
    SceneSingleton::Created();
    GraphicsPreference::Init();
    Script::SetStateName([] {
        const StateBase* current = state();
        return std::string(current ? current->_name : "none");
    });
}

void StateManager::Start() {
    Screen::SetNeverSleeps(true);
    if (!startStateName.empty()) ChangeState(startStateName, false);
}

void StateManager::Update() {
    // The copy keeps the state alive through its own `Update`, even if that leads on to another
    // one.
    if (const State current = _state; current && _isInitialised)
        Guarded("Update", object, [&] { current->Update(); });
    _newDay.Look();
}

void StateManager::LateUpdate() {
    if (_EnableGraphicsPreference) GraphicsPreference::Update();
    _ended.clear();
}

void StateManager::ResetAudioSource(const std::vector<SoundSource*>& sources) {
    for (SoundSource* source : sources)
        source->SetGroup(source->Group());
}

void StateManager::Destroyed() {
    GraphicsPreference::Release();
}
