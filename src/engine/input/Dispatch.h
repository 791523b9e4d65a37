#pragma once

#include "engine/input/Pointer.h"

/// One touch or the mouse: turns its places and presses into events, and finds who gets them.
class Dispatch {
public:
    explicit Dispatch(int id) { _event.id = id; }

    /// Who gets a click there in the end.
    static Object* ClickTakerAt(Vector2 point);

    /// A press or release that doesn't click was meant for what lay there before.
    void Move(Vector2 position, bool pressed, bool clicks = true);
    void Wheel(Vector2 notches);

    Vector2 Position() const { return _event.position; }
    Vector2 PressPosition() const { return _event.pressPosition; }
    bool IsPressed() const { return _pressed; }

private:
    void Press(bool clicks);
    void Drag();
    void Release(bool clicks);
    void Hover(Object* under);

    PointerEvent _event;
    bool _pressed = false;
    Ref<Object> _clickTaker;  // none once another has taken the drag
    Ref<Object> _enterTaker;
    Ref<Object> _exitTaker;
};
