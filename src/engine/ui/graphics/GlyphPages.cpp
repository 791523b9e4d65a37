/*
 * Packs glyph coverage into texture pages from left to right, in rows from the top, and remembers
 * each glyph by its key. `Add` fills only the newest page and opens another when the height runs
 * out. Giving up a page also forgets its glyphs, so a later `Find` misses and the caller has to
 * add them again.
 */
#include "engine/ui/graphics/GlyphPages.h"

#include <algorithm>

#include "engine/render/Texture.h"

std::optional<Font::Drawn> GlyphPages::Find(std::uint64_t key) const {
    const auto found = _glyphs.find(key);
    if (found == _glyphs.end()) return std::nullopt;
    return found->second;
}

Font::Drawn GlyphPages::Add(std::uint64_t key, int width, int height, std::span<const std::uint8_t> coverage,
                            int left, int top) {
    // An empty pixel all around keeps neighbours out of each other's soft edges.
    const int fullWidth = width + 2, fullHeight = height + 2;
    // The empty result is stored too, so a space isn't drawn again at each use.
    if (width <= 0 || height <= 0 || fullWidth > pageSize || fullHeight > pageSize) return _glyphs[key] = {};

    if (_x + fullWidth > pageSize) {
        _x = 0;
        _y += _rowHeight;
        _rowHeight = 0;
    }
    if (_pages.empty() || _y + fullHeight > pageSize) NewPage();

    std::vector<std::uint8_t> pixels(static_cast<std::size_t>(fullWidth * fullHeight));
    for (int y = 0; y < height; ++y)
        std::copy_n(coverage.begin() + y * width, width, pixels.begin() + (y + 1) * fullWidth + 1);
    _pages.back()->Update(_x, _y, fullWidth, fullHeight, pixels);

    const auto share = [](int pixels) { return static_cast<float>(pixels) / pageSize; };
    // The area includes the empty border: a glyph 10 high with `top` 8 begins at 8 + 1 - 12 = -3,
    // one pixel below its lowest row.
    const Font::Drawn drawn{
        _pages.back(),
        {share(_x), share(_y), share(fullWidth), share(fullHeight)},
        {static_cast<float>(left - 1), static_cast<float>(top + 1 - fullHeight),
         static_cast<float>(fullWidth), static_cast<float>(fullHeight)},
    };
    _x += fullWidth;
    _rowHeight = std::max(_rowHeight, fullHeight);
    return _glyphs[key] = drawn;
}

void GlyphPages::NewPage() {
    if (_pages.size() == mostPages) {
        // Must come before the page is erased, as it compares with the front one. Entries left
        // behind would also keep that page alive.
        std::erase_if(_glyphs, [&](const auto& glyph) { return glyph.second.page == _pages.front(); });
        _pages.erase(_pages.begin());
    }
    _pages.push_back(Texture::MakeLetters(pageSize, pageSize));
    _pages.back()->name = "letters";
    _x = _y = _rowHeight = 0;
}
