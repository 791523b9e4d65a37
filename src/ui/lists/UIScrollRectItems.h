#pragma once

#include "engine/core/Binder.h"
#include "engine/input/Pointer.h"

class Mask;
class ScrollView;
class UICanvas;

/// On a control within a list: a drag on it scrolls the list.
class UIScrollRectDragItem : public Component, public TakesBeginDrag, public TakesDrag, public TakesEndDrag {
public:
    void BeginDrag(PointerEvent& event) override;
    void Drag(PointerEvent& event) override;
    void EndDrag(PointerEvent& event) override;
    void Bind(Binder& bind) override;

private:
    Ref<ScrollView> parentScroll;
};

/// On an entry of a list: it isn't drawn while it is scrolled out of sight, and keeps its room.
class UIScrollRectBoostItem : public Component {
public:
    /// The entry can be seen through the nearest mask above; never without one.
    bool CheckOverlaps() const;

protected:
    void Start() override;
    void LateUpdate() override;

private:
    Ref<Mask> _parent;
    Ref<UICanvas> _canvas;
    unsigned _seenVersion = ~0u;
};
