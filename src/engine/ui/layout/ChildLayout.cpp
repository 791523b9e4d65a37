/*
 * Works out which children take part in a layout, which area the padding leaves for them and how
 * wide they may get. A changed setting is passed on to the object's rectangle and to those of its
 * direct children, hidden ones included.
 */
#include "engine/ui/layout/ChildLayout.h"

#include <algorithm>

#include "engine/ui/UIRect.h"
#include "engine/ui/layout/ContentSize.h"

void ChildLayout::Bind(Binder& bind) {
    bind.AddField("padding", _padding);
    bind.AddField("alignment", _alignment);
}

float ChildLayout::WidthForChildren() const {
    const UIRect* rect = object->Rect();
    const auto* fit = object->Get<ContentSize>();
    if (fit && fit->IsOn() && fit->Width()) return 0;
    if (rect->HasOwnSize()) return Inside().width;
    const auto* around = object->Parent() && !rect->IsFree() ? object->Parent()->Get<ChildLayout>() : nullptr;
    if (!around) return Inside().width;
    // The row around it has already set the width of a growing child, so its current size counts.
    if (rect->Grow() > 0 && around->GrowingAxis() == 0) return Inside().width;
    // Each level takes off its own padding: with 300 from the layout around it and 10 on both
    // sides, 280 are left.
    return std::max(around->WidthForChildren() - PaddingSize().x, 0.0f);
}

bool ChildLayout::FillsWidth() const {
    const auto placed = Placed();
    return GrowingAxis() == 0 &&
           std::any_of(placed.begin(), placed.end(), [](const UIRect* child) { return child->Grow() > 0; });
}

std::vector<UIRect*> ChildLayout::Placed() const {
    std::vector<UIRect*> placed;
    for (const Object* child : object->Children())
        if (child->IsShownItself() && child->Rect() && !child->Rect()->IsFree())
            placed.push_back(child->Rect());
    return placed;
}

Rect ChildLayout::Inside() const {
    // Padding wider than the rectangle leaves an area of 0, not a negative one.
    const Vector2 size = glm::max(object->Rect()->Size() - PaddingSize(), Vector2(0));
    return {_padding.x, _padding.y, size.x, size.y};
}

void ChildLayout::Changed() {
    UIRect* rect = object->Rect();
    if (!rect) return;
    rect->LayoutChanged();
    for (const Object* child : object->Children())
        if (child->Rect()) child->Rect()->LayoutChanged();
}
