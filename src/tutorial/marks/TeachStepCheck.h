#pragma once

#include "engine/core/Component.h"
#include "engine/input/HandsTouchesOn.h"
#include "engine/input/Pointer.h"
#include "ui/TutorialManager2.h"

struct TutorialStep;

/// Lies over what a lesson points at: touches go through to it, and the lesson learns of them.
class TeachStepCheck : public Component,
                       public TakesPointerDown,
                       public TakesPointerUp,
                       public TakesClick,
                       public TakesBeginDrag,
                       public TakesDrag,
                       public HandsTouchesOn {
public:
    void PointerDown(PointerEvent& event) override;
    void PointerUp(PointerEvent& event) override;
    void Click(PointerEvent& event) override;
    void BeginDrag(PointerEvent& event) override;
    void Drag(PointerEvent&) override {}

protected:
    void Update() override;

private:
    /// The step that the touch began in hears of it, not the next one.
    void Tell(TeachConditionType type) const;
    Object* FindBeneath(Vector2 place) const;

    Ref<Object> nextEventObj;    // what lies beneath and gets the touch
    bool _hasGivenDrag = false;  // to what lies beneath; the finger is still down
    const TutorialStep* _step = nullptr;
};
