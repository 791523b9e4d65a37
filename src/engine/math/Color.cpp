/*
 * Reads a colour from text. Without a `#` the text is a name, looked up first through the function
 * from `SetColorNames`, if one is set, and then in the table here. Otherwise its hex digits are
 * read as a number. The table and the digits share one layout, red in the highest byte and alpha
 * in the lowest, which `FromNumber` turns into parts from 0 to 1.
 */
#include "engine/math/Color.h"

#include <utility>

#include "engine/system/NumberIn.h"

namespace {

std::optional<Color> (*findName)(std::string_view name) = nullptr;

constexpr std::pair<std::string_view, std::uint32_t> names[] = {
    {"aqua", 0x00ffffff},   {"black", 0x000000ff},   {"blue", 0x0000ffff},   {"brown", 0xa52a2aff},
    {"cyan", 0x00ffffff},   {"green", 0x008000ff},   {"grey", 0x808080ff},   {"lightblue", 0xadd8e6ff},
    {"lime", 0x00ff00ff},   {"magenta", 0xff00ffff}, {"navy", 0x000080ff},   {"orange", 0xffa500ff},
    {"purple", 0x800080ff}, {"red", 0xff0000ff},     {"silver", 0xc0c0c0ff}, {"teal", 0x008080ff},
    {"white", 0xffffffff},  {"yellow", 0xffff00ff},  {"clear", 0x00000000},
};

Color FromNumber(std::uint32_t value) {
    const auto part = [&](int shift) { return static_cast<float>(value >> shift & 0xff) / 255.0f; };
    return {part(24), part(16), part(8), part(0)};
}

// Names must match exactly: "red" is found, "Red" isn't.
std::optional<Color> FindPlain(std::string_view text) {
    for (const auto& [name, value] : names)
        if (name == text) return FromNumber(value);
    return std::nullopt;
}

}  // namespace

void SetColorNames(std::optional<Color> (*find)(std::string_view name)) {
    findName = find;
}

std::optional<Color> ParseColor(std::string_view text) {
    if (!text.starts_with('#')) {
        const auto named = findName ? findName(text) : std::nullopt;
        return named ? named : FindPlain(text);
    }
    const auto value = NumberIn<std::uint32_t>(text.substr(1), 16);
    if (!value || (text.size() != 7 && text.size() != 9)) return std::nullopt;
    // Six digits carry no alpha, so they move up a byte and become opaque: "#ff8000" gives
    // 0xff8000ff.
    return FromNumber(text.size() == 7 ? *value << 8 | 0xff : *value);
}
