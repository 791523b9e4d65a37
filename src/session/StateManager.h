#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "common/SceneSingleton.h"
#include "engine/core/time/Routine.h"
#include "render/objects/LevelsOfDetail.h"
#include "session/StateBase.h"
#include "session/clock/NewDay.h"

class SoundSource;

// The states of the game, in the order in which a player comes to them.
class StateLoadGameData;  // tables and free storage; every reload begins here
class StateLoginJUX;      // the account
class StateDownload;      // content that is fetched on demand
class StateLaunch;        // base windows, then the connection
class StateAvatar;        // a new player makes a character
class StateBasicControl;  // the village, or a dungeon
class StateBigMap;
class StateBigMapTeach;
class StateGuideFarm;
class StateEmpty;

/// Leads the game from one state to the next:
///
///     StateManager::ChangeState<StateLaunch>();
///     if (auto* village = StateManager::GetState<StateBasicControl>()) ...
///
/// A change may be asked for anywhere: in a state's own `Init`, in routines, buttons and messages. The old
/// state lives on to the end of the frame.
class StateManager : public SceneSingleton<StateManager> {
public:
    /// Ends the current state and begins another, before it returns if only one scene is loaded. The current
    /// one begins anew; with `reset` it is only told to `Reset`. False when there is no such state.
    template <class Next>
    static bool ChangeState(bool reset = false) {
        return ChangeState(TypeName<Next>(), reset);
    }
    static bool ChangeState(std::string_view next, bool reset);

    /// The current state if it is exactly a `T`.
    template <class T>
    static T* GetState() {
        return IsState<T>() ? static_cast<T*>(state()) : nullptr;
    }
    /// The same for those who don't know the class.
    template <class T>
    static bool IsState() {
        return state() && state()->_name == TypeName<T>();
    }
    /// Null before the first one.
    static StateBase* state();
    /// Empty before the first one.
    static std::string_view StateName() { return state() ? state()->_name : std::string_view(); }

    /// For what has just been loaded: drops the finest levels of detail that the graphics tier does without.
    /// With `destroy` they go for good, else they are only switched off.
    static void ResetAll(Object& root, bool destroy) { LevelsOfDetail::ResetAll(root, destroy); }
    static void ResetLODGroup(const std::vector<DetailLevels*>& groups, bool destroy) {
        LevelsOfDetail::ResetLODGroup(groups, destroy);
    }
    static inline int& removeLOD = LevelsOfDetail::removeLOD;
    /// Each sounds in the mixer's group that it names; one that names none belongs to the surroundings.
    static void ResetAudioSource(const std::vector<SoundSource*>& sources);

    /// Where the first scene says to begin.
    std::string startStateName;
    /// The graphics manager has its turn after every frame.
    static inline bool _EnableGraphicsPreference = true;

    void Bind(Binder& bind) override;
    UpdateStage Stage() const override { return UpdateStage::State; }

protected:
    void Created() override;
    void Start() override;
    void Update() override;
    void LateUpdate() override;
    void Destroyed() override;

private:
    using State = std::shared_ptr<StateBase>;

    bool Change(std::string_view next, bool reset);
    void End(State ended);
    Routine Begin(State begun, State preState);

    State _state;
    bool _isInitialised = false;
    std::vector<State> _ended;  // until the frame's end: their code may still be running
    NewDay _newDay;
};
