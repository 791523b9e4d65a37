/*
 * Builds controls out of child objects, pictures and labels. Part makes a child that fills its
 * parent, Picture or Label gives it something to show, and Pin can then replace the filling
 * anchors with a single point.
 */
#include "engine/ui/controls/Look.h"

#include "engine/ui/Theme.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"

namespace Look {

Color Themed(std::string_view name) {
    return Theme::FindColor(name).value_or(white);
}

void UsualSize(Object& node, Vector2 size) {
    UIRect* rect = node.GetOrAdd<UIRect>();
    if (!rect->HasOwnSize()) rect->SetSizeDelta(size);
}

void Face(Object& node, std::string_view sprite, Color color) {
    // Picture turns touchable off, so it is turned on again afterwards for the control's own face.
    if (!node.Get<Graphic>()) Picture(node, sprite, color).touchable = true;
}

Object& Part(Object& parent, std::string name, Margins margins) {
    Object& part = *Object::Create("(" + std::move(name) + ")", &parent);
    UIRect* rect = part.GetOrAdd<UIRect>();
    rect->SetFree(true);  // a row that the file adds is for the file's nodes
    rect->SetAnchors({0, 0}, {1, 1});
    // The upper offsets count from the parent's top right corner, so a margin of 8 there is -8.
    rect->SetOffsets({margins.left, margins.bottom}, {-margins.right, -margins.top});
    return part;
}

Image& Picture(Object& part, std::string_view sprite, Color color) {
    Image& image = *part.GetOrAdd<Image>();
    image.SetAddress("ui/" + std::string(sprite));
    image.SetColor(color);
    image.touchable = false;
    return image;
}

Text& Label(Object& part, std::string text) {
    Text& label = *part.GetOrAdd<Text>();
    label.SetText(std::move(text));
    label.SetColor(Themed("ink"));
    label.touchable = false;
    return label;
}

void Pin(Object& part, Vector2 share, Vector2 size, Vector2 offset) {
    UIRect* rect = part.Rect();
    // With both anchors at one point, the parent's size adds nothing and the size delta is the
    // whole size.
    rect->SetAnchors(share, share);
    rect->SetSizeDelta(size);
    rect->SetAnchoredPosition(offset);
}

}  // namespace Look
