#pragma once

#include "engine/core/Binder.h"
#include "engine/input/Pointer.h"

class Graphic;
class Mask;
class ScrollView;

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

/// On an entry of a list: what is in it costs nothing while it is scrolled out of sight.
class UIScrollRectBoostItem : public Component {
public:
    /// The entry can be seen through the nearest mask above; never without one.
    bool CheckOverlaps() const;

protected:
    void Start() override;
    void LateUpdate() override;

private:
    Ref<Object> _root;  // all that was in the entry
    Ref<Mask> _parent;
    Ref<Graphic> _myImage;  // the entry's own, if it was on
    unsigned _seenVersion = ~0u;
};
