#pragma once

#include <vector>

#include "engine/core/Binder.h"
#include "engine/core/time/Routine.h"

class Animator;
struct RequestOrderBuildingPerform;
struct RequestUpdateOrderBuilding;

/// On the order board's model. An owl sits there while orders wait, a white one when one of them is of the
/// best quality; it flies off with each that is fulfilled.
class OrderBuilding : public Component {
public:
    void Bind(Binder& bind) override;

protected:
    void Start() override;

private:
    static constexpr float ANIMATOR_WAIT_TIME = 2;

    void DisplayOrderBuilding();
    /// Does nothing for an owl that sits there already: each display begins its motion anew.
    void ShowOwlOfNow();
    void HandleUpdateOrderBuilding(const RequestUpdateOrderBuilding&) { DisplayOrderBuilding(); }
    void HandleOrderBuildingPerform(const RequestOrderBuildingPerform&);
    Routine PlayFinish();
    void PlayAnimator(const char* name);

    enum class Owl { None, Normal, White };
    static Owl OwlOfNow();
    void Show(Owl owl);

    std::vector<Ref<Animator>> animators;
    Ref<Object> m_normalOwl, m_whiteOwl;
    Owl _owl = Owl::None;
    bool _animIsFlyInState = false;  // no order is leaving
    RoutineHandle _finishing;
};
