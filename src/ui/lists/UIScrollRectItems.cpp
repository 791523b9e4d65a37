#include "ui/lists/UIScrollRectItems.h"

#include "engine/ui/Graphic.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/layout/Mask.h"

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
    _myImage = object->Get<Graphic>();
    if (_myImage && !_myImage->IsOn()) _myImage = nullptr;

    const std::vector<Object*> content(object->Children().begin(), object->Children().end());
    _root = Object::Create("boostRoot", object);
    auto* rect = _root->GetOrAdd<UIRect>();
    rect->SetPivot(object->Rect()->Pivot());
    rect->FillParent();
    _root->SetActive(false);
    for (Object* child : content)
        child->SetParent(_root);
}

bool UIScrollRectBoostItem::CheckOverlaps() const {
    if (!_parent) return false;
    const Rect view = _parent->object->Rect()->ScreenRect(), item = object->Rect()->ScreenRect();
    return item.x < view.x + view.width && item.x + item.width > view.x && item.y < view.y + view.height &&
           item.y + item.height > view.y;
}

/// Looks again only when the entry has moved: scrolled, or put to its place by the list.
void UIScrollRectBoostItem::LateUpdate() {
    const unsigned version = object->transform.Version();
    if (version == _seenVersion) return;
    _seenVersion = version;
    const bool visible = CheckOverlaps();
    _root->SetActive(visible);
    if (_myImage) _myImage->SetOn(visible);
}
