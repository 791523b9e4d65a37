/*
 * Keeps a rectangle's stated place, its object's transform and the layout marks in step. Setters
 * write `_place` and lead to Refresh, which works out the size, moves the transform and goes on to
 * the children where size or pivot changed. Moves made on the transform itself come back through
 * TransformChanged. LayoutChanged only leaves marks for a later layout step; whoever lays out then
 * answers with PlaceIn and TakeSize.
 */
#include "engine/ui/UIRect.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/Interface.h"
#include "engine/ui/layout/LayoutWalk.h"

COMPONENT(UIRect);

/// Files and copies set the place as a whole, so that the object stands right at once.
template <>
struct FieldTraits<UIRect*> {
    static void Read(UIRect* rect, const Json& value, const FieldReader&) {
        auto& place = rect->_place;
        const auto read = [&](std::string_view name, auto& field) {
            const Json* member = MemberOf(value, name);
            if (member) ReadValue(*member, field);
            return member != nullptr;
        };
        read("anchorMin", place.anchorMin);
        read("anchorMax", place.anchorMax);
        read("pivot", place.pivot);
        read("anchoredPosition", place.anchoredPosition);
        // Members left out keep their values. A `sizeDelta` that is named counts as a stated size,
        // and reading doesn't take that back.
        place.ownSize |= read("sizeDelta", place.sizeDelta);
        rect->Refresh(true);
    }
    static void Copy(UIRect* rect, const UIRect* from, const LinkMap&) {
        rect->_place = from->_place;
        rect->Refresh(true);
    }
};

void UIRect::Bind(Binder& bind) {
    bind.AddField("rect", _self);
    BIND_FIELDS(bind, sizeChanged);
}

UIRect::~UIRect() {
    // If another rectangle has taken this entry meanwhile, it stays.
    if (object && object->_rect == this) object->_rect = nullptr;
}

void UIRect::Attached() {
    object->_rect = this;
    TreeChanged();
    for (Object* child : object->Children())
        if (UIRect* rect = child->Rect()) rect->TreeChanged();
}

// Setting

void UIRect::SetAnchors(Vector2 min, Vector2 max) {
    _place.anchorMin = min;
    _place.anchorMax = max;
    Refresh();
}

void UIRect::SetPivot(Vector2 pivot) {
    if (pivot == _place.pivot) return;
    _place.pivot = pivot;
    Refresh(true);
}

void UIRect::SetAnchoredPosition(Vector2 position) {
    _place.anchoredPosition = position;
    Refresh();
}

void UIRect::SetSizeDelta(Vector2 size) {
    _place.ownSize = true;
    _place.sizeDelta = size;
    Refresh();
}

void UIRect::SetOffsets(Vector2 min, Vector2 max) {
    // With pivot 0.5, offsets of 10 and -10 give a `sizeDelta` of -20 and a position of 10 - 10 =
    // 0. The position is written first, so that the one Refresh in SetSizeDelta sees both.
    _place.anchoredPosition = min + (max - min) * _place.pivot;
    SetSizeDelta(max - min);
}

void UIRect::FillParent() {
    SetAnchors({0, 0}, {1, 1});
    SetOffsets({0, 0}, {0, 0});
}

void UIRect::SetSize(Vector2 size) {
    _place.ownSize = true;
    TakeSize(size);
}

void UIRect::TakeSize(Vector2 size) {
    // The reverse of Size(): between anchors 0 and 1 in a parent 400 wide, a size of 300 needs
    // -100. `ownSize` is left alone, so a size taken from the content doesn't count as stated.
    _place.sizeDelta = size - (_place.anchorMax - _place.anchorMin) * ParentSize();
    Refresh();
}

void UIRect::PlaceIn(const Rect& area) {
    const Vector2 size{area.width, area.height};
    _place.sizeDelta = size - (_place.anchorMax - _place.anchorMin) * ParentSize();
    // The area counts from the parent's lower left corner, positions from its pivot. In a parent
    // 400 wide, with pivots and anchors at 0.5, an area from 50 to 150 has its corner at 50 - 200
    // = -150 and gets the position -150 + 50 - 0 = -100.
    const Vector2 corner = Vector2(area.x, area.y) - ParentSize() * ParentPivot();
    _place.anchoredPosition = corner + size * _place.pivot - AnchorPoint();
    Refresh();
}

void UIRect::SetGrow(float share) {
    if (share == _place.grow) return;
    _place.grow = share;
    TreeChanged();
}

void UIRect::SetFree(bool free) {
    if (free == _place.free) return;
    _place.free = free;
    TreeChanged();
}

// Reading

Vector2 UIRect::OffsetMin() const {
    return _place.anchoredPosition - _place.sizeDelta * _place.pivot;
}
Vector2 UIRect::OffsetMax() const {
    return OffsetMin() + _place.sizeDelta;
}

Vector2 UIRect::ParentSize() const {
    const UIRect* parent = ParentRect();
    return parent ? parent->Size() : Vector2(0, 0);
}

Vector2 UIRect::ParentPivot() const {
    const UIRect* parent = ParentRect();
    return parent ? parent->Pivot() : Vector2(0, 0);
}

Vector2 UIRect::Size() const {
    const Vector2 stretch = _place.anchorMax - _place.anchorMin;
    return stretch == Vector2(0, 0) ? _place.sizeDelta : _place.sizeDelta + stretch * ParentSize();
}

/// Counted from the parent's pivot, where the places of its children begin.
Vector2 UIRect::AnchorPoint() const {
    const UIRect* parent = ParentRect();
    if (!parent) return {0, 0};
    // The own pivot picks the point between the anchors: with anchors 0 and 1 and pivot 0.25, in a
    // parent 400 wide with pivot 0.5, it lies at 400 * (0.25 - 0.5) = -100.
    const Vector2 share = _place.anchorMin + (_place.anchorMax - _place.anchorMin) * _place.pivot;
    return parent->Size() * (share - parent->Pivot());
}

Rect UIRect::LocalRect() const {
    const Vector2 size = Size(), corner = -size * _place.pivot;
    return {corner.x, corner.y, size.x, size.y};
}

Rect UIRect::ScreenRect() const {
    const Matrix& matrix = object->transform.ToWorld();
    const Rect local = LocalRect();
    const Vector2 corner = matrix * Vector4(local.x, local.y, 0, 1);
    // The last 0 leaves the translation out: this is an edge, not a point.
    const Vector2 right = matrix * Vector4(local.width, 0, 0, 0);
    const Vector2 up = matrix * Vector4(0, local.height, 0, 0);
    // A turned or mirrored edge can point left or down, and that part shifts the low corner. After
    // a quarter turn, 300 by 80 is enclosed by 80 by 300.
    const Vector2 low = corner + glm::min(right, Vector2(0)) + glm::min(up, Vector2(0));
    const Vector2 size = glm::abs(right) + glm::abs(up);
    return {low.x, low.y, size.x, size.y};
}

namespace {
/// How much of a square unit is seen from the front.
float SeenArea(const Matrix& matrix) {
    return matrix[0].x * matrix[1].y - matrix[1].x * matrix[0].y;
}
}  // namespace

bool UIRect::IsEdgeOn() const {
    return std::abs(SeenArea(object->transform.ToWorld())) < 1e-5f;
}

Vector2 UIRect::ScreenToLocal(Vector2 point) const {
    if (IsEdgeOn()) return {0, 0};
    const Matrix& matrix = object->transform.ToWorld();
    const Vector2 from = point - Vector2(matrix[3]);
    // Solves from = x * matrix[0] + y * matrix[1] for x and y. It divides by the seen area, so the
    // edge-on case has to be gone by now.
    return Vector2(from.x * matrix[1].y - from.y * matrix[1].x, from.y * matrix[0].x - from.x * matrix[0].y) /
           SeenArea(matrix);
}

bool UIRect::ContainsScreenPoint(Vector2 point) const {
    return !IsEdgeOn() && LocalRect().Contains(ScreenToLocal(point));
}

// Following changes

void UIRect::Refresh(bool pivotMoved) {
    const Vector2 size = Size();
    const bool resized = size != _size;
    const bool otherWidth = size.x != _size.x;
    _size = size;
    const Vector2 position = AnchorPoint() + _place.anchoredPosition;
    object->transform.SetLocalPosition({position, object->transform.LocalPosition().z});
    // Children are placed from this pivot, so a mere move carries them along through the
    // transform. Only another size or pivot changes their own positions.
    if (!resized && !pivotMoved) return;

    Interface::Repaint();
    if (resized) LayoutChanged();
    if (resized && !_place.free && ParentRect()) ParentRect()->LayoutChanged();
    for (Object* child : object->Children()) {
        UIRect* rect = child->Rect();
        if (!rect) continue;
        rect->Refresh();
        // Such a rectangle gets its width from its children; telling them that their room has
        // changed would make the width depend on itself.
        const bool followsChildren = !_place.ownSize && _place.grow == 0;
        if (otherWidth && !followsChildren) rect->RoomChanged();
    }
}

/// Texts without a size of their own are wrapped in the width around them, through rows and columns between.
void UIRect::RoomChanged() {
    if (_place.ownSize) return;
    LayoutChanged();
    for (Object* child : object->Children())
        if (UIRect* rect = child->Rect()) rect->RoomChanged();
}

void UIRect::TransformChanged() {
    Interface::Repaint();
    const Vector2 position = object->transform.LocalPosition(), anchors = AnchorPoint();
    // After Refresh has set the position, both sides are equal and nothing happens. A move from
    // elsewhere is taken over into `anchoredPosition`, or the next Refresh would undo it.
    if (position != anchors + _place.anchoredPosition) _place.anchoredPosition = position - anchors;
}

void UIRect::TreeChanged() {
    Interface::Repaint();
    Refresh();
    LayoutChanged();
    // The parent is told even when the size is the same, since order, share or visibility may
    // differ.
    if (UIRect* parent = ParentRect()) parent->LayoutChanged();
}

void UIRect::LayoutChanged() {
    // Sizes that the layout itself hands out must not ask for another layout.
    if (LayoutWalk::IsPlacing(*this)) return;
    _changed = true;
    // Stops at the first rectangle already marked, because those above it are marked too.
    for (UIRect* above = ParentRect(); above && !above->_changedBelow; above = above->ParentRect())
        above->_changedBelow = true;
}
