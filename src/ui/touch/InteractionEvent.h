#pragma once

#include "engine/core/Binder.h"
#include "engine/input/HandsTouchesOn.h"
#include "engine/input/Pointer.h"

/// A background over a list that closes a pop-up of buttons when something else is touched, and still lets
/// the touch through to what lies beneath. Which of it are the list's rows, its class knows.
class InteractionEvent : public Component,
                         public TakesPointerDown,
                         public TakesPointerUp,
                         public TakesClick,
                         public TakesBeginDrag,
                         public TakesDrag,
                         public TakesWheel,
                         public HandsTouchesOn {
public:
    void ShowMask(bool show);
    /// The back key closes the pop-up, too.
    void CloseInteraction();

    void PointerDown(PointerEvent& event) override { DownEvent(event); }
    void PointerUp(PointerEvent& event) override;
    void Click(PointerEvent& event) override;
    void BeginDrag(PointerEvent& event) override;
    void Drag(PointerEvent&) override {}
    void Wheel(PointerEvent& event) override;
    void Bind(Binder& bind) override;

protected:
    virtual void DownEvent(PointerEvent& event);
    /// Of a row, which opens the pop-up for itself.
    virtual bool IsRow(const Object&) const { return false; }
    /// What lies beneath the background at this place; null when nothing does.
    Object* GetNextEventObj(const PointerEvent& event) const;

    Ref<Object> MaskObj;
    Ref<Object> nextEventObj;   // gets the events until the click, or all of a drag
    bool _closeBGFlag = false;  // the click hides the mask
};
