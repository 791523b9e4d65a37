#pragma once

#include "engine/core/Binder.h"
#include "engine/input/Pointer.h"

enum class DirectionType { NONE, UP, DOWN, RIGHT, LEFT };

/// Takes the drags of a list entry while it floats. `FloatDragEvent` adds it.
class floatDraging : public Component, public TakesDrag, public TakesEndDrag {
public:
    Callback<void(PointerEvent&)> _OnDrag, _OnEndDrag;
    /// The finger that has pulled it out. Others don't count.
    int pointerId = 0;

    void Drag(PointerEvent& event) override;
    void EndDrag(PointerEvent& event) override {
        if (event.id == pointerId) _OnEndDrag(event);
    }
};

/// Lets an entry be dragged out of its scroll list in one direction; a drag in any other scrolls the list.
/// From a list that has nothing to scroll it can be dragged any way. When it is let go it returns to its
/// place.
class FloatDragEvent : public Component, public TakesPointerDown, public TakesPointerUp, public TakesClick {
public:
    DirectionType _DirectionType = DirectionType::UP;

    // Told to the owner

    Callback<void()> _OnDown, _OnClick;
    /// Any drag on it begins; it floats.
    Callback<void()> _OnDragMove, _OnBeginDrag;
    Callback<void(PointerEvent&)> _OnDrag;
    /// It is back in its place. Without an event when it was hidden while it floated.
    Callback<void(PointerEvent*)> _OnEndDrag;

    void PointerDown(PointerEvent& event) override;
    void PointerUp(PointerEvent& event) override;
    void Click(PointerEvent&) override {
        if (!_isFloating) _OnClick();
    }
    void Bind(Binder& bind) override;

protected:
    void Created() override;
    void Enabled() override;

private:
    bool LeavesList(Vector2 moved) const;
    void Float(PointerEvent& event);
    void Restore(PointerEvent* event);

    Ref<floatDraging> _floatDraging;
    Vector2 _backupPos{0, 0};
    // Its place in the list, while it floats
    bool _isFloating = false;
    Vector3 _backupLocalPos{0, 0, 0};
    Vector2 _backupAnchorMin{0, 0}, _backupAnchorMax{0, 0};
    bool _wasFree = false;
    Ref<Object> _list;
    int _place = 0;
};
