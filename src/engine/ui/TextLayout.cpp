/*
 * Places the glyphs that TextLines has broken into lines. LayOutText also draws each letter and
 * its outline through the font, while MeasureText and CaretPlace work from the same lines without
 * drawing, so their numbers fit the painted text.
 */
#include "engine/ui/TextLayout.h"

#include <cmath>

#include "engine/render/Screen.h"
#include "engine/ui/graphics/TextLines.h"

namespace {

/// Letters lie on whole pixels of the window: between them they would be blurred.
void AddLetter(std::vector<TextLayout::Letter>& letters, const TextLines::Glyph& glyph, Vector2 pen,
               float outline, int index) {
    // Works in window pixels and divides back at the end. At a sharpness of 1.5, a size of 24.6 is
    // drawn at 24 * 1.5 = 36 pixels, and a pen at 10.3 goes to 15.45, rounded to 15, which is 10
    // again.
    const float fine = Screen::Sharpness();
    const int size = static_cast<int>(std::lround(std::floor(glyph.run->size) * fine));
    const Font::Drawn drawn = Font::Get(glyph.run->bold).Draw(glyph.glyph, size, outline * fine);
    if (!drawn.page) return;
    const Vector2 place = glm::round((pen + glyph.offset) * fine);
    const Rect area{(drawn.area.x + place.x) / fine, (drawn.area.y + place.y) / fine, drawn.area.width / fine,
                    drawn.area.height / fine};
    letters.push_back({drawn.page, area, drawn.uv, glyph.run->color.value_or(Color{1, 1, 1, 1}),
                       glyph.run->color.has_value(), index});
}

}  // namespace

TextLayout LayOutText(std::string_view text, const TextStyle& style) {
    const TextLines lines(text, style);
    TextLayout layout;
    layout.size = lines.Size();
    // A text without glyphs counts no lines, whatever lines there are to place a caret in.
    layout.lines = lines.Glyphs().empty() ? 0 : static_cast<int>(lines.Lines().size());
    layout.cut = lines.IsCut();
    layout.sharpness = Screen::Sharpness();
    layout.letters.reserve(lines.Glyphs().size());
    for (const auto& line : lines.Lines()) {
        Vector2 pen{lines.Left(line), -line.top - line.size};
        for (std::size_t i = line.first; i < line.last; ++i) {
            const auto& glyph = lines.Glyphs()[i];
            if (glyph.kind == TextLines::Glyph::Letter) {
                const int index = static_cast<int>(lines.Text().SourceOf(glyph.byte));
                AddLetter(layout.letters, glyph, pen, 0, index);
                if (style.outline > 0) AddLetter(layout.outlines, glyph, pen, style.outline, index);
            }
            // Outside of the condition: glyphs that aren't letters take up room too.
            pen.x += glyph.advance;
        }
    }
    return layout;
}

Vector2 MeasureText(std::string_view text, const TextStyle& style) {
    return TextLines(text, style).Size();
}

Vector2 CaretPlace(std::string_view text, const TextStyle& style, int index) {
    const TextLines lines(text, style);
    const auto& glyphs = lines.Glyphs();
    const auto reached = [&](std::size_t glyph) {
        // An index between the bytes of two glyphs counts as reached at the later one.
        return static_cast<int>(lines.Text().SourceOf(glyphs[glyph].byte)) >= index;
    };
    Vector2 place{0, 0};
    for (const auto& line : lines.Lines()) {
        place = {lines.Left(line), -line.top - LineHeight(line.size)};
        for (std::size_t i = line.first; i < line.last; ++i) {
            if (reached(i)) return place;
            place.x += glyphs[i].advance;
        }
        // Before a line break the caret stays at the end of the line that it ends. An index beyond
        // the text gives the end of the last line.
        const bool ended = line.last < glyphs.size() && glyphs[line.last].kind == TextLines::Glyph::NewLine;
        if (ended && reached(line.last)) return place;
    }
    return place;
}
