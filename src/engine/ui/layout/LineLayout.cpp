/*
 * Sets children along _axis, with the same code for rows and columns: 1 - _axis is the axis
 * across. What the fixed sizes and gaps leave over goes to the growing children if there are some,
 * else the alignment decides where it lies.
 */
#include "engine/ui/layout/LineLayout.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/UIRect.h"

COMPONENT(RowLayout);
COMPONENT(ColumnLayout);

void LineLayout::Bind(Binder& bind) {
    ChildLayout::Bind(bind);
    bind.AddField("gap", _gap);
}

std::optional<Vector2> LineLayout::SizeOfChildren() const {
    const auto children = Placed();
    Vector2 size(0);
    for (const UIRect* child : children) {
        const Vector2 one = child->Size();
        if (child->Grow() == 0) size[_axis] += one[_axis];  // the others take what is left
        size[1 - _axis] = std::max(size[1 - _axis], one[1 - _axis]);
    }
    if (!children.empty()) size[_axis] += _gap * static_cast<float>(children.size() - 1);
    return size + PaddingSize();
}

void LineLayout::PlaceChildren() {
    const auto children = Placed();
    if (children.empty()) return;
    const Rect inside = Inside();
    const Vector2 room{inside.width, inside.height};
    // The padding is added because SizeOfChildren includes it and the room doesn't. A room of 300
    // with children of 100 and 50 and a gap of 10 leaves 140.
    float left = room[_axis] + PaddingSize()[_axis] - (*SizeOfChildren())[_axis];
    float shares = 0;
    for (const UIRect* child : children)
        shares += child->Grow();

    // With 140 left and Grow values of 1 and 3, a share is 35, so they get 35 and 105.
    const float share = shares > 0 ? std::max(left, 0.0f) / shares : 0;
    if (shares > 0) left = std::min(left, 0.0f);
    // A column counts from the top while y points up, hence 1 - y.
    float from = left * (_axis == 0 ? Alignment().x : 1 - Alignment().y);
    for (UIRect* child : children) {
        Vector2 size = child->Size();
        if (child->Grow() > 0) size[_axis] = share * child->Grow();
        Vector2 corner = (room - size) * Alignment();
        corner[_axis] = _axis == 0 ? from : room.y - from - size.y;
        // Whole pixels keep letters sharp.
        child->PlaceIn({std::round(inside.x + corner.x), std::round(inside.y + corner.y), size.x, size.y});
        from += size[_axis] + _gap;
    }
}
