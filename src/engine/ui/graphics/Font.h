#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/math/Vector.h"

class Texture;

/// The interface's font in one weight: turns text into glyphs, and draws these when they are first needed.
class Font {
public:
    /// Throws `std::runtime_error` naming the package to install when the font is missing.
    static Font& Get(bool bold);
    /// Chinese characters take the forms of that language from now on: "zh-Hant" for the traditional ones.
    static void SetLanguage(std::string_view language);

    /// Whether the letter shows as more than a box.
    bool Has(char32_t letter);

    /// One glyph of a shaped text. Lengths are shares of the letters' size.
    struct Placed {
        std::uint32_t glyph;
        std::uint32_t byte;  // in the text
        float advance;
        Vector2 offset;
    };
    /// Glyphs from left to right. Broken UTF-8 shows as replacement characters. Valid until the next call.
    const std::vector<Placed>& Shape(std::string_view text);

    /// A drawn glyph: coverage in a part of a texture page.
    struct Drawn {
        std::shared_ptr<const Texture> page;  // null for a glyph without a shape, such as a space
        Rect uv;
        Rect area;  // in pixels from the pen's place on the line, y up
    };
    /// With an outline the glyph is that much fatter on all sides.
    Drawn Draw(std::uint32_t glyph, int size, float outline = 0);

    ~Font();

private:
    explicit Font(bool bold);
    struct Faces;
    std::unique_ptr<Faces> _faces;
};
