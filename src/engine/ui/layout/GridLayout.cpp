/*
 * Counts the columns, measures the whole block of cells, then sets each child into its cell.
 * Measuring and placing share ColumnsFor and SizeOf, so for the same width both arrive at the same
 * block.
 */
#include "engine/ui/layout/GridLayout.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/UIRect.h"

COMPONENT(GridLayout);

void GridLayout::Bind(Binder& bind) {
    ChildLayout::Bind(bind);
    bind.AddField("cell", _cell);
    bind.AddField("gap", _gap);
    bind.AddField("columns", _columns);
}

int GridLayout::ColumnsFor(int children) const {
    int columns = _columns;
    const float step = _cell.x + _gap.x;
    if (columns <= 0) {
        const float width = WidthForChildren();
        // The last column has no gap after it, so the width gets one more before the division: 320
        // with cells of 100 and gaps of 10 gives 330.01 / 110, so 3 columns. The 0.01 makes up for
        // rounding errors.
        columns = width > 0 && step > 0 ? static_cast<int>((width + _gap.x + 0.01f) / step) : children;
    }
    // At least 1 even without children, since the callers divide by it.
    return std::clamp(columns, 1, std::max(children, 1));
}

Vector2 GridLayout::SizeOf(int columns, int rows) const {
    const Vector2 count(columns, rows);
    return glm::max(count * (_cell + _gap) - _gap, Vector2(0));
}

std::optional<Vector2> GridLayout::SizeOfChildren() const {
    const int count = static_cast<int>(Placed().size());
    const int columns = ColumnsFor(count);
    // Rounds the rows up: 7 children in 3 columns make 9 / 3 = 3 rows.
    return (count ? SizeOf(columns, (count + columns - 1) / columns) : Vector2(0)) + PaddingSize();
}

void GridLayout::PlaceChildren() {
    const auto children = Placed();
    const int count = static_cast<int>(children.size());
    const int columns = ColumnsFor(count);
    const Rect inside = Inside();
    const Vector2 all = SizeOf(columns, (count + columns - 1) / columns);
    const Vector2 corner = (Vector2(inside.width, inside.height) - all) * Alignment();
    const float left = std::round(inside.x + corner.x), top = std::round(inside.y + corner.y + all.y);
    for (int i = 0; i < count; ++i) {
        const Vector2 step = Vector2(i % columns, i / columns) * (_cell + _gap);
        children[i]->PlaceIn({left + step.x, top - step.y - _cell.y, _cell.x, _cell.y});
    }
}
