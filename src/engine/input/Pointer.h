#pragma once

#include "engine/core/life/Ref.h"
#include "engine/math/Vector.h"

class Object;

/// What a touch or the mouse does. Places are picture pixels from the bottom left.
struct PointerEvent {
    int id = 0;  // negative for the mouse
    Vector2 position{0, 0};
    Vector2 pressPosition{0, 0};
    Vector2 delta{0, 0};  // since the event before
    Vector2 wheel{0, 0};  // notches, up and right
    bool dragging = false;
    bool clicks = true;  // false for a quick tap that was meant for what lay there before
    Ref<Object> under;   // topmost object under the pointer now
    /// Who took the press, and who takes the drag. A handler may name other objects, which get the rest.
    Ref<Object> pressTarget, dragTarget;
};

// A component takes a kind of event by being one of these.

struct TakesPointerDown {
    virtual void PointerDown(PointerEvent& event) = 0;

protected:
    ~TakesPointerDown() = default;
};
struct TakesPointerUp {
    virtual void PointerUp(PointerEvent& event) = 0;

protected:
    ~TakesPointerUp() = default;
};
struct TakesClick {
    virtual void Click(PointerEvent& event) = 0;

protected:
    ~TakesClick() = default;
};
struct TakesBeginDrag {
    virtual void BeginDrag(PointerEvent& event) = 0;

protected:
    ~TakesBeginDrag() = default;
};
/// Whoever takes drags gets all of one, wherever the pointer goes.
struct TakesDrag {
    virtual void Drag(PointerEvent& event) = 0;

protected:
    ~TakesDrag() = default;
};
struct TakesEndDrag {
    virtual void EndDrag(PointerEvent& event) = 0;

protected:
    ~TakesEndDrag() = default;
};
struct TakesWheel {
    virtual void Wheel(PointerEvent& event) = 0;

protected:
    ~TakesWheel() = default;
};
struct TakesPointerEnter {
    virtual void PointerEnter(PointerEvent& event) = 0;

protected:
    ~TakesPointerEnter() = default;
};
struct TakesPointerExit {
    virtual void PointerExit(PointerEvent& event) = 0;

protected:
    ~TakesPointerExit() = default;
};
