#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/Binder.h"
#include "engine/core/time/Routine.h"
#include "engine/math/Curve.h"

class Animator;
class Picture;
class Trail;

/// An icon that flies, in steps, to where it is counted. It is made for one flight and goes when its trail
/// has faded. A `TweenPosition` on its object moves it; places are counted from the middle of its parent.
class UIFlyObjIcon_Abstract : public Component {
public:
    void Bind(Binder& bind) override;

protected:
    /// One step: on its way between two places, or resting.
    struct UIFlyTask {
        float duration = 0;  // seconds
        std::optional<Vector3> tweenFrom, tweenTo;
        Curve curve;
        std::string animClipName;  // a state of the animator; empty: none
        bool clearTrail = false;   // it has jumped to where it begins
    };

    /// Loads the picture, hidden, then takes the steps. One without a picture goes at once and never arrives.
    void LoadIconAddress(const std::string& address, std::vector<UIFlyTask> tasks,
                         Callback<void()> onFlyEndFunc);
    void Update() override;

    Ref<Animator> m_anim;
    Curve m_flyCurve;
    float m_flyDuration = 0.5f;

private:
    Routine Begin(std::vector<UIFlyTask> tasks);
    void BeginTask(const UIFlyTask& task);
    void SetEndFly();
    Routine DealFxDestroy(float waitSecToDestroy);

    Ref<Picture> m_iconRawImage;
    Ref<Trail> m_trail;
    float m_deleteTime = 3, m_countTime = 0;  // the longest that it may fly, and how long it has
    bool m_isDelete = false;                  // the flight has ended
    RoutineHandle _flight;
    Callback<void()> _onFlyEndFunc;
};

/// Straight to its target.
class UIFlyObjIcon_FlyToTarget : public UIFlyObjIcon_Abstract {
public:
    void StartTween_FlyToTarget(Vector3 from, Vector3 to, const std::string& address,
                                Callback<void()> onFlyEndFunc);
};

/// Drops beside its start first and rests there.
class UIFlyObjIcon_DropAndFlyToTarget : public UIFlyObjIcon_Abstract {
public:
    void StartTween_DropAndFlyToTarget(const std::string& address, Callback<void()> onFlyEndFunc,
                                       Vector3 from, Vector3 dropPos, Vector3 to);
    void Bind(Binder& bind) override;

private:
    Curve m_dropCurve;
    float m_waitDuration = 0.3f;
};
