/*
 * Shows a string in its object's rectangle, with optional shrinking, cutting, outline and shadow.
 * Changes to the shape go through Reshape, which drops the kept layout and raises shapeChanged;
 * Layout makes a new one when it is next asked, as Paint does. Colours need just a repaint. A text
 * given by number is looked up in a source that the texts share, and the number is kept so that
 * SourceChanged can look it up again.
 */
#include "engine/ui/graphics/Text.h"

#include <algorithm>
#include <cmath>

#include "engine/assets/Template.h"
#include "engine/core/AtStart.h"
#include "engine/render/Screen.h"
#include "engine/system/Json.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Fields.h"
#include "engine/ui/graphics/RichText.h"

namespace {

constexpr std::string_view alignNames[] = {"left", "center", "right"};
constexpr std::string_view placeNames[] = {"top", "middle", "bottom"};

// While it is null, Read gives the number itself in digits.
std::string (*source)(int number) = nullptr;

const AtStart textKey([] {
    RegisterNodeKey("text", [](Object& node, const Json& value, const FieldReader&) {
        node.GetOrAdd<Text>()->Show(value);
    });
});

}  // namespace

template <>
struct FieldTraits<TextAlign> : NamedField<TextAlign, alignNames> {};
template <>
struct FieldTraits<TextPlace> : NamedField<TextPlace, placeNames> {};

COMPONENT(Text);

void Text::SetSource(std::string (*textOf)(int number)) {
    source = textOf;
}

std::string Text::Read(const Json& value) {
    if (!value.is_number_integer()) return TextOf(value);
    return source ? source(value.get<int>()) : std::to_string(value.get<int>());
}

void Text::Bind(Binder& bind) {
    Graphic::Bind(bind);
    bind.AddField("text", _text);
    bind.AddField("number", _number);
    bind.AddField("size", _size);
    bind.AddField("leastSize", _leastSize);
    bind.AddField("bold", _bold);
    bind.AddField("wrap", _wrap);
    bind.AddField("omit", _omit);
    bind.AddField("rich", _rich);
    bind.AddField("align", _align);
    bind.AddField("place", _place);
    bind.AddField("lineSpacing", _lineSpacing);
    bind.AddField("bottomColor", _bottomColor);
    bind.AddField("outline", _outline);
    bind.AddField("shadow", _shadow);
    bind.AddField("outlineColor", _outlineColor);
    BIND_FIELDS(bind, shapeChanged);
}

void Text::Created() {
    if (UIRect* rect = object->Rect()) rect->sizeChanged.Add({this, &Text::HandleSize});
}

// The layout isn't dropped here, since Layout compares the size itself.
void Text::HandleSize() {
    Repaint();
    shapeChanged();
}

void Text::Reshape() {
    // Comes before the event, so that a listener who calls Layout gets the new one.
    _layoutRoom = {-1, -1};
    ContentChanged();
    shapeChanged();
}

template <class T>
void Text::Change(T& field, T value) {
    if (field == value) return;
    field = std::move(value);
    Reshape();
}

/// Of whatever a server sends, no more than a person would read: laying out megabytes takes seconds.
static void Shorten(std::string& text) {
    constexpr std::size_t longest = 1 << 16;
    if (text.size() <= longest) return;
    // The byte at end is the first to go. If it continues a letter, the cut moves back to where
    // that letter begins: with a letter of 3 bytes from 65535 on, 65535 bytes stay.
    std::size_t end = longest;
    while (end > 0 && (text[end] & 0xc0) == 0x80)  // within a letter
        --end;
    text.resize(end);
}

void Text::SetText(std::string text) {
    Shorten(text);
    if (!_rich && !_wrap) text = RichText::OnOneLine(std::move(text));
    _number = 0;
    Change(_text, std::move(text));
}

void Text::Show(const Json& value) {
    SetText(Read(value));
    // SetText has just set the number to 0, so it can be kept only now.
    if (value.is_number_integer()) _number = value.get<int>();
}

void Text::SourceChanged() {
    // Where the number's text comes out the same, Change leaves the layout alone.
    for (Text* text : Interface::Root()->GetAllBelow<Text>(true))
        if (text->_number) text->Show(text->_number);
}

void Text::SetFontSize(float size) {
    Change(_size, size);
}
void Text::SetBold(bool bold) {
    Change(_bold, bold);
}
void Text::SetColors(Color top, Color bottom) {
    SetColor(top);
    _bottomColor = bottom;
    Repaint();
}
void Text::SetWrap(bool wrap) {
    Change(_wrap, wrap);
}
void Text::SetAlign(TextAlign align, TextPlace place) {
    _place = place;
    _align = align;
    Reshape();
}

void Text::SetFit(float leastSize, bool omit) {
    _omit = omit;
    _leastSize = leastSize;
    Reshape();
}

TextStyle Text::Style() const {
    TextStyle style;
    style.size = _size;
    style.bold = _bold;
    style.align = _align;
    style.lineSpacing = _lineSpacing;
    style.rich = _rich;
    style.outline = _outline;
    return style;
}

// Measured at the full size: the shrinking of SetFit doesn't count. The width matters only while
// the text wraps.
Vector2 Text::PreferredSizeOf(std::string_view text, float width) const {
    TextStyle style = Style();
    if (_wrap) style.wrapWidth = width;
    return MeasureText(text, style);
}

Vector2 Text::PreferredSize(float width) const {
    return PreferredSizeOf(_text, width);
}

const TextLayout& Text::Layout() {
    const Vector2 room = object->Rect() ? object->Rect()->Size() : Vector2(0, 0);
    // A change of the screen's sharpness needs a new layout even if the rectangle keeps its size.
    if (room != _layoutRoom || _layout.sharpness != Screen::Sharpness()) {
        _layout = Fit(room);
        _layoutRoom = room;
    }
    return _layout;
}

TextLayout Text::Fit(Vector2 room) const {
    TextStyle style = Style();
    if (_wrap) style.wrapWidth = room.x;
    if (_leastSize > 0) {
        const auto fits = [&] {
            const Vector2 size = MeasureText(_text, style);
            return size.x <= room.x && size.y <= room.y;
        };
        // Goes down in steps of 1, the last one shorter if need be: from 12 with a least size of
        // 10.5 it tries 11, then takes 10.5 whether that fits or not.
        while (style.size > _leastSize && !fits())
            style.size = std::max(style.size - 1, _leastSize);
    }
    if (_omit) {
        const float line = LineHeight(style.size) * style.lineSpacing;
        // The width is needed even without wrapping, as the single line is cut there. With
        // wrapping, a last line that lacks up to a fifth of its height still counts: lines of 30
        // in a height of 56 give (56 + 6) / 30, so 2.
        style.wrapWidth = room.x;
        style.maxLines = _wrap ? std::max(1, static_cast<int>((room.y + line * 0.2f) / line)) : 1;
    }
    return LayOutText(_text, style);
}

void Text::Paint(Painter& painter) {
    if (_text.empty() || !object->Rect()) return;
    const TextLayout& layout = Layout();
    const Rect area = object->Rect()->LocalRect();
    const float right = static_cast<float>(_align) / 2, down = static_cast<float>(_place) / 2;
    // The rectangle's y grows upwards and the text hangs down from this point. In a rectangle 100
    // high from y 0, a text 40 high has its top at 100, 70 or 40 for Top, Middle and Bottom.
    const Vector2 topLeft{area.x + (area.width - layout.size.x) * right,
                          area.y + area.height - (area.height - layout.size.y) * down};

    const Color top = GetColor();
    if (_outline > 0 || _shadow != Vector2(0, 0)) {
        Color behind = _outlineColor;
        // What is behind fades along with the letters, and is painted first so that they cover it.
        behind.a *= top.a;
        painter.TextBehind(topLeft + _shadow, layout, behind);
    }
    painter.Text(topLeft, layout, top, _bottomColor == Color{0, 0, 0, 0} ? top : _bottomColor);
}
