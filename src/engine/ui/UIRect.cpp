#include "engine/ui/UIRect.h"

#include "engine/core/Binder.h"

COMPONENT(UIRect);
void UIRect::SetAnchors(Vector2, Vector2) {}
void UIRect::SetPivot(Vector2) {}
void UIRect::SetAnchoredPosition(Vector2) {}
void UIRect::SetSizeDelta(Vector2) {}
Vector2 UIRect::OffsetMin() const {
    return {};
}
Vector2 UIRect::OffsetMax() const {
    return {};
}
void UIRect::SetOffsets(Vector2, Vector2) {}
void UIRect::SetSize(Vector2) {}
Vector2 UIRect::Size() const {
    return _sizeDelta;
}
Rect UIRect::LocalRect() const {
    return {};
}
Rect UIRect::ScreenRect() const {
    return {};
}
bool UIRect::ContainsScreenPoint(Vector2) const {
    return false;
}
Vector2 UIRect::ScreenToLocal(Vector2 point) const {
    return point;
}
void UIRect::Bind(Binder&) {}
void UIRect::Attached() {
    object->_rect = this;
}
