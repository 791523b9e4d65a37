#pragma once

#include "engine/ui/TextLayout.h"
#include "engine/ui/graphics/Font.h"
#include "engine/ui/graphics/RichText.h"

/// A text as glyphs, broken into lines. Lengths are picture pixels.
class TextLines {
public:
    struct Glyph {
        const RichText::Run* run;
        std::uint32_t glyph;
        std::size_t byte;  // in the text without tags
        float advance;
        Vector2 offset;
        enum : std::uint8_t { Letter, Space, NewLine } kind;
    };
    struct Line {
        std::size_t first, last;  // glyphs
        float width;
        float top, size;  // distance from the text's top, and the size of its largest letters
    };

    TextLines(std::string_view text, const TextStyle& style);
    TextLines(const TextLines&) = delete;
    TextLines& operator=(const TextLines&) = delete;

    const RichText& Text() const { return _text; }
    const std::vector<Glyph>& Glyphs() const { return _glyphs; }
    const std::vector<Line>& Lines() const { return _lines; }
    bool IsCut() const { return _cut; }
    Vector2 Size() const;
    /// Where the line's first glyph begins.
    float Left(const Line& line) const;

private:
    void Shape(const RichText::Run& run, std::size_t begin, std::size_t end);
    void Break();
    void FindBreaks(std::size_t first, std::size_t last);
    std::size_t LineEnd(std::size_t first, std::size_t last) const;
    bool MayBegin(std::size_t glyph) const;
    bool HasMore(std::size_t from) const;
    void AddLine(std::size_t first, std::size_t last, bool wrapped);
    void AddCutLine(std::size_t first, std::size_t last);
    float Width(std::size_t first, std::size_t last) const;

    const TextStyle& _style;
    RichText _text;
    std::vector<Glyph> _glyphs;
    std::vector<Line> _lines;
    std::vector<bool> _breaks;  // whether a line may begin with a byte
    bool _cut = false;
};
