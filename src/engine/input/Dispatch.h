#pragma once

#include "engine/input/Pointer.h"

/// One touch or the mouse: turns its places and presses into events, and finds who gets them.
class Dispatch {
public:
    explicit Dispatch(int id) { _event.id = id; }

    void Move(Vector2 position, bool pressed);
    void Wheel(Vector2 notches);
    /// The press under way clicks nobody.
    void DropClick() { _clickTaker = nullptr; }

    Vector2 Position() const { return _event.position; }
    Vector2 PressPosition() const { return _event.pressPosition; }
    bool IsPressed() const { return _pressed; }

private:
    void Press();
    void Drag();
    void Release();
    void Hover(Object* under);

    PointerEvent _event;
    bool _pressed = false;
    Ref<Object> _clickTaker;  // none once another has taken the drag
    Ref<Object> _enterTaker;
    Ref<Object> _exitTaker;
};
