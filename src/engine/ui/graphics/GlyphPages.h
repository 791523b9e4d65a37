#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <unordered_map>
#include <vector>

#include "engine/ui/graphics/Font.h"

/// Texture pages that drawn glyphs are packed into, in rows. The oldest page is given up when there are many;
/// texts that still show it keep it alive.
class GlyphPages {
public:
    std::optional<Font::Drawn> Find(std::uint64_t key) const;
    /// Takes the coverage of a glyph, one byte a pixel, the top row first. `left` and `top` place it by the
    /// pen.
    Font::Drawn Add(std::uint64_t key, int width, int height, std::span<const std::uint8_t> coverage,
                    int left, int top);

private:
    static constexpr int pageSize = 1024;
    static constexpr std::size_t mostPages = 12;

    void NewPage();

    std::vector<std::shared_ptr<Texture>> _pages;
    int _x = 0, _y = 0, _rowHeight = 0;  // free place in the newest page
    std::unordered_map<std::uint64_t, Font::Drawn> _glyphs;
};
