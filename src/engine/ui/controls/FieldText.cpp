/*
 * Paints a field's text with selection and caret, and finds the letter gap under a point. Show
 * takes in the state and shifts a single line until the caret is in sight. Painting, measuring and
 * hit testing share Style, TopLeft and GapPlace, so a change to one of these moves them all
 * together. Places count from the text's top left corner with y up, so lines further down have
 * lower values.
 */
#include "engine/ui/controls/FieldText.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Letters.h"

COMPONENT(FieldText);

namespace {
constexpr Color selectionColor{0.45f, 0.7f, 0.95f, 0.5f};
constexpr float caretWidth = 2;

void Area(Painter& painter, const Rect& area, Color color) {
    painter.Quad(area, Texture::White(), {0, 0, 1, 1}, {color, color, color, color});
}
}  // namespace

void FieldText::Show(const std::string& text, Selection selection, bool caretSeen) {
    if (text == _text && selection == _selection && caretSeen == _caretSeen) return;
    // Has to be compared before `_text` is overwritten.
    const bool sameText = text == _text;
    _text = text;
    _selection = selection;
    _caretSeen = caretSeen;
    KeepCaretInSight();
    // A moved caret or selection needs only new paint; another text may also need another size.
    sameText ? Repaint() : ContentChanged();
}

TextStyle FieldText::Style() const {
    TextStyle style;
    style.size = _size;
    style.rich = false;
    if (_wrap) style.wrapWidth = object->Rect()->Size().x;
    return style;
}

/// A single line lies in the middle of its room, wrapped lines begin at the top.
Vector2 FieldText::TopLeft() const {
    const Rect room = object->Rect()->LocalRect();
    const float top = room.y + room.height;
    // In a room 48 high, a line of 28 begins (48 - 28) / 2 = 10 below the top.
    return {room.x - _moved, _wrap ? top : top - (room.height - LineHeight(_size)) / 2};
}

Vector2 FieldText::GapPlace(int byte) const {
    return CaretPlace(_text, Style(), byte);
}

void FieldText::KeepCaretInSight() {
    if (_wrap || !object->Rect()) return;
    const float room = object->Rect()->Size().x - caretWidth;
    if (room <= 0) return;  // it isn't laid out yet
    const float caret = GapPlace(_selection.caret).x;
    const float end = GapPlace(static_cast<int>(_text.size())).x;
    // First brings the caret into the room, then avoids an empty stretch at the end. With room
    // 200, caret 260 and end 300, 0 becomes 60, within the limit of 100. If the caret then goes
    // back to 30, 60 becomes 30.
    _moved = std::clamp(_moved, caret - room, caret);
    _moved = std::clamp(_moved, 0.0f, std::max(0.0f, end - room));
}

int FieldText::GapAt(Vector2 screenPoint) const {
    const Vector2 point = object->Rect()->ScreenToLocal(screenPoint) - TopLeft();
    const float line = LineHeight(_size);
    // With lines of 30, a point at -40 lies in the second one, whose foot is at -60.
    const float footOfLine = -(std::floor(-point.y / line) + 1) * line;
    int nearest = 0;
    float least = INFINITY;
    // Steps by whole letters and also tries the gap at the end, so an empty text gives 0.
    for (int byte = 0;; byte = Letters::After(_text, byte)) {
        const Vector2 foot = GapPlace(byte);
        // The nearest line counts first, then the place in it.
        const float away = std::abs(foot.x - point.x) + std::abs(foot.y - footOfLine) * 1000;
        if (away < least) {
            least = away;
            nearest = byte;
        }
        if (byte >= static_cast<int>(_text.size())) return nearest;
    }
}

Rect FieldText::CaretArea() const {
    const Rect room = object->Rect()->ScreenRect();
    const Rect local = object->Rect()->LocalRect();
    // TopLeft counts from the pivot; taking off the local corner makes it count from the lower
    // left corner, where `room` begins.
    const Vector2 foot = TopLeft() + GapPlace(_selection.caret) - Vector2(local.x, local.y);
    return {room.x + foot.x, room.y + foot.y, caretWidth, LineHeight(_size)};
}

void FieldText::PaintSelection(Painter& painter) const {
    // The caret may stand before the anchor when selecting backwards.
    const auto [first, last] = std::minmax(_selection.anchor, _selection.caret);
    for (int byte = first; byte < last;) {
        const int next = Letters::After(_text, byte);
        const Vector2 from = TopLeft() + GapPlace(byte), to = TopLeft() + GapPlace(next);
        // Where the next gap is on a new line, x falls back and there is nothing to mark.
        if (to.x > from.x) Area(painter, {from.x, from.y, to.x - from.x, LineHeight(_size)}, selectionColor);
        byte = next;
    }
}

void FieldText::Paint(Painter& painter) {
    if (!object->Rect()) return;
    const Rect room = object->Rect()->LocalRect();
    // Wider by the caret, which would otherwise be cut off at the right end of a full line.
    painter.PushClip({room.x, room.y, room.width + caretWidth, room.height});
    PaintSelection(painter);
    painter.Text(TopLeft(), LayOutText(_text, Style()), GetColor(), GetColor());
    const Vector2 foot = TopLeft() + GapPlace(_selection.caret);
    if (_caretSeen) Area(painter, {foot.x, foot.y, caretWidth, LineHeight(_size)}, GetColor());
    painter.PopClip();
}

Vector2 FieldText::PreferredSize(float width) const {
    TextStyle style = Style();
    // Measures for the offered width, not for the present one that Style puts in.
    style.wrapWidth = _wrap ? width : 0;
    return MeasureText(_text, style);
}

void FieldText::Bind(Binder& bind) {
    Graphic::Bind(bind);
    bind.AddField("size", _size);
    bind.AddField("wrap", _wrap);
    // Selection, caret and shift aren't bound, so a copy begins without them.
    bind.AddField("shownText", _text);
}
