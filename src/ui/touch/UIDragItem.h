#pragma once

#include "engine/core/Binder.h"
#include "engine/input/Pointer.h"

class UIDragManager;

/// Something that a drag makes a copy of; a tap on it is told as well. The nearest drag manager above takes
/// care of it, unless one was set.
class UIDragItem : public Component,
                   public TakesPointerDown,
                   public TakesPointerUp,
                   public TakesPointerExit,
                   public TakesBeginDrag,
                   public TakesDrag,
                   public TakesEndDrag {
public:
    /// What the window knows it by.
    int IDX = -1;
    bool canDrag = true;
    /// Seconds that it must be held before a drag.
    float waitStartTime = 0;
    Ref<UIDragManager> DgManager;

    void PointerDown(PointerEvent& event) override;
    void PointerUp(PointerEvent& event) override;
    void PointerExit(PointerEvent&) override { _isPressing = false; }
    void BeginDrag(PointerEvent& event) override;
    void Drag(PointerEvent& event) override;
    void EndDrag(PointerEvent&) override {}
    void Bind(Binder& bind) override;

protected:
    void Enabled() override { _isDraging = false; }
    void Start() override;
    void Update() override;
    void Destroyed() override;

private:
    void Drop(PointerEvent& event);

    bool _isPressing = false, _isDraging = false;
    float _lastIsPressTime = 0;
};
