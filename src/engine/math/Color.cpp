#include "engine/math/Color.h"

#include <algorithm>
#include <charconv>
#include <utility>

std::optional<Color> ParseColor(std::string_view text) {
    static constexpr std::pair<std::string_view, std::uint32_t> names[] = {
        {"aqua", 0x00ffffff},   {"black", 0x000000ff},   {"blue", 0x0000ffff},   {"brown", 0xa52a2aff},
        {"cyan", 0x00ffffff},   {"green", 0x008000ff},   {"grey", 0x808080ff},   {"lightblue", 0xadd8e6ff},
        {"lime", 0x00ff00ff},   {"magenta", 0xff00ffff}, {"navy", 0x000080ff},   {"orange", 0xffa500ff},
        {"purple", 0x800080ff}, {"red", 0xff0000ff},     {"silver", 0xc0c0c0ff}, {"teal", 0x008080ff},
        {"white", 0xffffffff},  {"yellow", 0xffff00ff},  {"clear", 0x00000000},
    };
    std::uint32_t value = 0;
    if (const auto* name =
            std::find_if(std::begin(names), std::end(names), [&](auto& one) { return one.first == text; });
        name != std::end(names)) {
        value = name->second;
    } else {
        if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return std::nullopt;
        const auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), value, 16);
        if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
        if (text.size() == 7) value = value << 8 | 0xff;
    }
    const auto part = [&](int shift) { return static_cast<float>(value >> shift & 0xff) / 255.0f; };
    return Color{part(24), part(16), part(8), part(0)};
}
