/*
 * Tidies typed names and checks finished ones. Both cleaning functions share one helper and differ
 * only in how they treat spaces at the ends. IsAllowed changes nothing, and it refuses even the
 * single spaces that cleaning leaves between words.
 */
#include "player/RoleName.h"

#include <algorithm>

#include "common/StringHelper.h"
#include "engine/system/Unicode.h"
#include "engine/ui/graphics/Font.h"

static constexpr std::size_t mostBytes = 33, mostLetters = 32;

/// Signs that no font has would show as boxes.
static std::string Clean(std::string_view typed, bool atEndsToo) {
    std::u32string name;
    for (const char32_t letter : Unicode::FromUtf8(typed)) {
        const bool isSpace = Unicode::Category(letter) == "Zs";
        // A space is skipped after another space, and at the start if atEndsToo is set; any other
        // sign is skipped if the font lacks it. "  Ann   Lee " becomes "Ann Lee", or " Ann Lee "
        // while typing.
        if (isSpace ? (name.empty() ? atEndsToo : name.back() == U' ') : !Font::Get(false).Has(letter))
            continue;
        name += isSpace ? U' ' : letter;
    }
    if (atEndsToo && name.ends_with(U' ')) name.pop_back();
    return StringHelper::ClipByBytes(Unicode::ToUtf8(name), mostBytes);
}

std::string RoleName::Clean(std::string_view typed) {
    return ::Clean(typed, true);
}
std::string RoleName::CleanTyped(std::string_view typed) {
    return ::Clean(typed, false);
}

bool RoleName::IsAllowed(std::string_view name) {
    const std::u32string letters = Unicode::FromUtf8(name);
    const auto isRefused = [](char32_t letter) {
        const std::string_view kind = Unicode::Category(letter);
        // Tab to carriage return and 0x85 are control characters, so the Z categories don't cover
        // them.
        const bool isSpace = kind.starts_with('Z') || (letter >= U'\t' && letter <= U'\r') || letter == 0x85;
        return isSpace || kind.starts_with('S');
    };
    return letters.size() <= mostLetters && std::ranges::none_of(letters, isRefused);
}
