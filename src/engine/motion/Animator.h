#pragma once

#include <map>
#include <optional>

#include "engine/core/Binder.h"
#include "engine/motion/AnimatorController.h"
#include "engine/motion/ClipPose.h"

/// Moves the parts below its object from state to state. Everything works on hidden objects as well. Its
/// clips sound by themselves: `"events": [[0.6, "PlaySound sounds/Chop"]]`.
class Animator : public Component {
public:
    /// What is known of a state that is being played.
    struct StateInfo {
        std::string name;
        float share = 0;   // done of its length, 0 to 1
        float length = 0;  // seconds
        bool loops = false;
    };

    /// Begins a state at a share of its length. An unknown one is logged and changes nothing.
    void Play(std::string_view state, float from = 0);
    /// The same over so many seconds; until then the old state is the one now, the new one the next.
    void CrossFade(std::string_view state, float seconds, float from = 0);
    /// Goes on by hand. 0 seconds show the pose, and tell what is to be told, at once.
    void Advance(float seconds);

    /// Right after a call that changes it, too. Without a controller the name is empty.
    StateInfo Now();
    std::optional<StateInfo> Next();
    bool HasState(std::string_view state);
    /// Those of its states, each once.
    std::vector<std::shared_ptr<const Clip>> Clips();

    /// A truth value that decides which state follows.
    void SetBool(std::string_view name, bool value);
    /// Once, where its object is.
    void PlaySound(std::string address);
    /// A foot is set down: it sounds as the ground there does, on grass as this.
    void Step(std::string onGrass);
    /// To be called when objects below have come or gone.
    void Rebind() { _pose.Forget(); }

    /// A new one begins with its first state.
    std::shared_ptr<const AnimatorController> controller;
    /// 0 holds the pose.
    float speed = 1;
    /// Goes on where it was when it is shown again, instead of beginning its first state.
    bool keepsState = false;

    Event<std::string> entered, left;

    void Bind(Binder& bind) override;

protected:
    void Disabled() override;
    void Motion() override;

private:
    using State = AnimatorController::State;
    struct Playing {
        const State* state = nullptr;
        ClipRun run;
        float reach = 0;  // how far its feet carry in a second; 0: nowhere
    };

    /// False without a controller.
    bool Ready();
    /// In the first state.
    void BeginAnew();
    void Begin(const State& state, float seconds, float from);
    void EndFade();
    void Follow();
    void ShowPose();
    void Tell();
    static StateInfo InfoOf(const Playing& playing);
    float ReachOf(const State& state) const;
    /// So much faster than usual, for its feet to stay where they touch the ground.
    float PaceOf(const Playing& playing) const;
    void MeasureWay(float seconds);

    std::shared_ptr<const AnimatorController> _begun;
    Playing _now, _next;
    float _fadeSeconds = 0, _faded = 0;
    std::optional<Vector3> _place;  // in the last frame
    float _goes = 0;                // so fast over the ground
    std::map<std::string, bool, std::less<>> _values;
    ClipPose _pose;
    struct Notice {
        Event<std::string> Animator::*told;  // null: only the call
        std::string state, call;
    };
    std::vector<Notice> _notices;
};
