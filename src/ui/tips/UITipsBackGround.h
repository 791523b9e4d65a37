#pragma once

#include "engine/input/HandsTouchesOn.h"
#include "engine/input/Pointer.h"
#include "ui/UIBase.h"

/// Lies over everything while a tip is open: the next touch closes the tip and still does what it would have
/// done.
class UITipsBackGround : public UIBase,
                         public TakesPointerDown,
                         public TakesPointerUp,
                         public TakesClick,
                         public TakesBeginDrag,
                         public TakesDrag,
                         public TakesWheel,
                         public HandsTouchesOn {
public:
    /// `obj` is a caller's own pop-up that comes and goes with the mask, or none.
    static void UpdateTipMaskObj(bool isShow, Object* obj);
    /// Also a caller's own. False when none was open.
    static bool CloseTips();

    void PointerDown(PointerEvent& event) override;
    void PointerUp(PointerEvent& event) override;
    void Click(PointerEvent& event) override;
    /// Whoever lies beneath takes the drag over.
    void BeginDrag(PointerEvent& event) override;
    void Drag(PointerEvent&) override {}
    void Wheel(PointerEvent& event) override;

    void Bind(Binder& bind) override;

private:
    void updateTipMaskObj(bool isShow, Object* obj);
    Object* GetNextEventObj(const PointerEvent& event) const;

    Ref<Object> TipMaskObj;
    Ref<Object> otherTip;
    Ref<Object> _beneath;            // what was touched
    Ref<Object> _pressed, _clicked;  // what took the press, and what would take the click
};
