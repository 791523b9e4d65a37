// What a node of a file says of its place in the interface:
//
//     "at": [x, y]                from the anchors' point
//     "box": [width, height]      on the axes that don't stretch
//     "anchor": "top left"        the point of the parent, and the same point of the node; "fill", "fill top"
//     "margin": 10                to the sides it stretches between; [left, bottom, right, top]
//     "pivot": [0, 1]
//     "row": 12, "column": 12     children one after the other, with this gap
//     "grid": { "columns": 4, "cell": [96, 96], "gap": [8, 8] }
//     "padding": 10               of the row, column or grid before it; [left, bottom, right, top]
//     "content": "top left"       where its children lie when there is room left
//     "fit": "height"             takes the size of its content; "width", "both"
//     "grow": 1                   share of the room that is left in the row or column around it
//     "order": 3                  place in the drawing order of the whole interface
//
// "anchor" stands before "box" and "margin" where a node has several of them.
// In a row, column or grid, a node with "at", "anchor" or "margin" is placed by these and takes no room
// there.

#include <array>

#include "engine/assets/Template.h"
#include "engine/core/AtStart.h"
#include "engine/system/Json.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/layout/ContentSize.h"
#include "engine/ui/layout/GridLayout.h"
#include "engine/ui/layout/LineLayout.h"
#include "engine/ui/layout/UICanvas.h"

namespace {

UIRect& RectOf(Object& node) {
    return node.Rect() ? *node.Rect() : *node.Add<UIRect>();
}

Vector2 PairOf(const Json& value) {
    Vector2 pair;
    ReadValue(value, pair);
    return pair;
}

/// Left, bottom, right, top, or one number for all.
Vector4 SidesOf(const Json& value) {
    if (value.is_number()) return Vector4(value.get<float>());
    Vector4 sides;
    ReadValue(value, sides);
    return sides;
}

/// "top left" as a share of a rectangle on each axis; what isn't said stays in the middle.
struct Words {
    Vector2 point{0.5f, 0.5f};
    bool fill = false;
    bool saysX = false, saysY = false;
};

Words WordsOf(const Json& value, const FieldReader& reader) {
    Words words;
    const std::string all = TextOf(value);
    for (std::size_t from = 0; from < all.size();) {
        const std::size_t end = std::min(all.find(' ', from), all.size());
        const std::string_view word = std::string_view(all).substr(from, end - from);
        from = end + 1;
        if (word == "left" || word == "right") {
            words.point.x = word == "right" ? 1 : 0;
            words.saysX = true;
        } else if (word == "top" || word == "bottom") {
            words.point.y = word == "top" ? 1 : 0;
            words.saysY = true;
        } else if (word == "fill") {
            words.fill = true;
        } else if (word != "center") {
            reader.Error("'" + all + "' is no place: top, bottom, left, right, center and fill make one");
        }
    }
    return words;
}

void SetAnchor(Object& node, const Json& value, const FieldReader& reader) {
    const Words words = WordsOf(value, reader);
    UIRect& rect = RectOf(node);
    // "fill top" lies along the top: it stretches on the axis of which nothing is said.
    const std::array<bool, 2> stretches{words.fill && !words.saysX, words.fill && !words.saysY};
    Vector2 min = words.point, max = words.point;
    Vector2 size = rect.SizeDelta(), position = rect.AnchoredPosition();
    for (int axis : {0, 1}) {
        if (!stretches[axis]) continue;
        min[axis] = 0;
        max[axis] = 1;
        if (rect.AnchorMin()[axis] == rect.AnchorMax()[axis])
            size[axis] = 0;
        else  // its margins stay
            position[axis] = rect.OffsetMin()[axis] + size[axis] * words.point[axis];
    }
    rect.SetFree(true);
    rect.SetPivot(words.point);
    rect.SetAnchors(min, max);
    rect.SetAnchoredPosition(position);
    if (words.fill) rect.SetSizeDelta(size);
}

void SetBox(Object& node, const Json& value, const FieldReader&) {
    UIRect& rect = RectOf(node);
    Vector2 size = PairOf(value);
    for (int axis : {0, 1})
        if (rect.AnchorMin()[axis] != rect.AnchorMax()[axis]) size[axis] = rect.SizeDelta()[axis];
    rect.SetSizeDelta(size);
}

void SetMargin(Object& node, const Json& value, const FieldReader&) {
    UIRect& rect = RectOf(node);
    const Vector4 sides = SidesOf(value);
    if (rect.AnchorMin() == rect.AnchorMax()) rect.SetAnchors({0, 0}, {1, 1});
    Vector2 min = rect.OffsetMin(), max = rect.OffsetMax();
    for (int axis : {0, 1}) {
        if (rect.AnchorMin()[axis] == rect.AnchorMax()[axis]) continue;
        min[axis] = sides[axis];
        max[axis] = -sides[axis + 2];
    }
    rect.SetFree(true);
    rect.SetOffsets(min, max);
}

void SetFit(Object& node, const Json& value, const FieldReader& reader) {
    const std::string axes = TextOf(value);
    if (axes != "width" && axes != "height" && axes != "both")
        return reader.Error("'" + axes + "' can't be fitted: width, height and both can");
    RectOf(node);
    node.GetOrAdd<ContentSize>()->SetAxes(axes != "height", axes != "width");
}

template <class Layout>
void SetLine(Object& node, const Json& value, const FieldReader&) {
    RectOf(node);
    node.GetOrAdd<Layout>()->SetGap(value.get<float>());
}

void SetGrid(Object& node, const Json& value, const FieldReader& reader) {
    RectOf(node);
    FieldTraits<GridLayout>::Read(*node.GetOrAdd<GridLayout>(), value, reader);
}

/// The row, column or grid that a key is about.
ChildLayout* LayoutOf(Object& node, const FieldReader& reader) {
    auto* layout = node.Get<ChildLayout>();
    if (!layout) reader.Error("padding and content come after a row, column or grid");
    return layout;
}

const AtStart layoutKeys([] {
    RegisterNodeKey("at", [](Object& node, const Json& value, const FieldReader&) {
        RectOf(node).SetFree(true);
        RectOf(node).SetAnchoredPosition(PairOf(value));
    });
    RegisterNodeKey("box", SetBox);
    RegisterNodeKey("anchor", SetAnchor);
    RegisterNodeKey("margin", SetMargin);
    RegisterNodeKey("pivot", [](Object& node, const Json& value, const FieldReader&) {
        RectOf(node).SetPivot(PairOf(value));
    });
    RegisterNodeKey("row", SetLine<RowLayout>);
    RegisterNodeKey("column", SetLine<ColumnLayout>);
    RegisterNodeKey("grid", SetGrid);
    RegisterNodeKey("padding", [](Object& node, const Json& value, const FieldReader& reader) {
        if (auto* layout = LayoutOf(node, reader)) layout->SetPadding(SidesOf(value));
    });
    RegisterNodeKey("content", [](Object& node, const Json& value, const FieldReader& reader) {
        if (auto* layout = LayoutOf(node, reader)) layout->SetAlignment(WordsOf(value, reader).point);
    });
    RegisterNodeKey("fit", SetFit);
    RegisterNodeKey("grow", [](Object& node, const Json& value, const FieldReader&) {
        RectOf(node).SetGrow(value.get<float>());
    });
    RegisterNodeKey("order", [](Object& node, const Json& value, const FieldReader&) {
        node.GetOrAdd<UICanvas>()->SetOrder(value.get<int>());
    });
});

}  // namespace
