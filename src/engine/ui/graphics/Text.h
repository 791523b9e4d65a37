#pragma once

#include <string>

#include "engine/core/Binder.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/TextLayout.h"

enum class TextPlace { Top, Middle, Bottom };

/// A text in the interface. In files `"text": "Hello"` adds it; the fields below may stand beside it:
///
///     { "name": "title", "text": "Hello", "size": 32, "bold": true, "color": "#5a3d28", "align": "center" }
class Text : public Graphic {
public:
    const std::string& GetText() const { return _text; }
    void SetText(std::string text);
    /// A text of a file, or the number of one, which goes with the language.
    void Show(const Json& value);

    /// Height of the letters.
    float FontSize() const { return _size; }
    void SetFontSize(float size);
    void SetBold(bool bold);
    /// From the top of the letters to their bottom.
    void SetColors(Color top, Color bottom);
    void SetAlign(TextAlign align, TextPlace place = TextPlace::Middle);
    /// Whether lines end at the rectangle's width.
    void SetWrap(bool wrap);
    /// Letters that don't fit the rectangle get smaller, down to a size (0: never); then the text ends in an
    /// omission mark, if it is to.
    void SetFit(float leastSize, bool omit = true);

    /// The size of any text in this one's font, size and weight; wrapped when a width is given.
    Vector2 PreferredSizeOf(std::string_view text, float width = 0) const;
    Vector2 PreferredSize(float width = 0) const override;
    /// As it is shown now, in its rectangle.
    const TextLayout& Layout();

    /// The text, its letters or its rectangle have changed.
    Event<> shapeChanged;

    /// Where texts that files give by number come from.
    static void SetSource(std::string (*textOf)(int number));
    /// The source has other texts now.
    static void SourceChanged();
    /// A text, or the number of one.
    static std::string Read(const Json& value);

    void Paint(Painter& painter) override;
    void Bind(Binder& bind) override;

protected:
    void Created() override;

private:
    void HandleSize();
    void Reshape();
    template <class T>
    void Change(T& field, T value);
    TextStyle Style() const;
    TextLayout Fit(Vector2 room) const;

    std::string _text;
    int _number = 0;  // of the source's texts; 0 for any other
    float _size = 24;
    float _leastSize = 0;  // shrinks down to this until it fits its rectangle; 0: never
    bool _bold = false;
    bool _wrap = true;
    bool _omit = false;  // what doesn't fit its rectangle ends in an omission mark
    bool _rich = true;
    TextAlign _align = TextAlign::Left;
    TextPlace _place = TextPlace::Middle;
    float _lineSpacing = 1;
    Color _bottomColor{0, 0, 0, 0};  // clear: the same as the top
    // Behind the letters: as much fatter, moved by so much. Both 0: nothing.
    float _outline = 0;
    Vector2 _shadow{0, 0};
    Color _outlineColor{0.25f, 0.16f, 0.1f, 0.8f};

    TextLayout _layout;
    Vector2 _layoutRoom{-1, -1};  // the rectangle's size that it was made for
};
