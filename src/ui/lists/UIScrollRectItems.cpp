/*
 * Helps what lies in a scrolling list: one component hands its drags on to the linked scroll view,
 * the other draws an entry only while it overlaps the mask above it. For the latter, Start finds
 * the mask and makes the canvas that LateUpdate switches.
 */
#include "ui/lists/UIScrollRectItems.h"

#include "engine/ui/UIRect.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/layout/Mask.h"
#include "engine/ui/layout/UICanvas.h"

COMPONENT(UIScrollRectDragItem);
COMPONENT(UIScrollRectBoostItem);

void UIScrollRectDragItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, parentScroll);
}

void UIScrollRectDragItem::BeginDrag(PointerEvent& event) {
    if (parentScroll) parentScroll->BeginDrag(event);
}

void UIScrollRectDragItem::Drag(PointerEvent& event) {
    if (parentScroll) parentScroll->Drag(event);
}

void UIScrollRectDragItem::EndDrag(PointerEvent& event) {
    if (parentScroll) parentScroll->EndDrag(event);
}

void UIScrollRectBoostItem::Start() {
    _parent = object->GetAbove<Mask>();
    const auto* around = object->GetAbove<UICanvas>();
    _canvas = object->GetOrAdd<UICanvas>();
    // The entry's own canvas takes over the order of the one around it.
    if (around) _canvas->SetOrder(around->Order());
}

bool UIScrollRectBoostItem::CheckOverlaps() const {
    if (!_parent) return false;
    const Rect view = _parent->object->Rect()->ScreenRect(), item = object->Rect()->ScreenRect();
    // Touching edges don't count: in a view from 0 to 200, an item that begins at 200 is out.
    return item.x < view.x + view.width && item.x + item.width > view.x && item.y < view.y + view.height &&
           item.y + item.height > view.y;
}

/// Looks again only when the entry has moved: scrolled, or put to its place by the list.
void UIScrollRectBoostItem::LateUpdate() {
    const unsigned version = object->transform.Version();
    if (version == _seenVersion) return;
    _seenVersion = version;
    // Just the canvas is switched; the object itself stays active.
    _canvas->SetOn(CheckOverlaps());
}
