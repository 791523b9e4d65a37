#include "player/RoleName.h"

#include <algorithm>

#include "common/StringHelper.h"
#include "engine/system/Unicode.h"
#include "engine/ui/graphics/Font.h"

static constexpr std::size_t mostBytes = 33, mostLetters = 32;

std::string RoleName::Clean(std::string_view typed) {
    std::u32string name;
    bool isAfterSpace = false;
    for (const char32_t letter : Unicode::FromUtf8(typed)) {
        const bool isSpace = Unicode::Category(letter) == "Zs";
        if (!isSpace && isAfterSpace && !name.empty()) name += U' ';
        if (!isSpace && Font::Get(false).Has(letter)) name += letter;
        isAfterSpace = isSpace;
    }
    return StringHelper::ClipByBytes(Unicode::ToUtf8(name), mostBytes);
}

bool RoleName::IsAllowed(std::string_view name) {
    const std::u32string letters = Unicode::FromUtf8(name);
    const auto isRefused = [](char32_t letter) {
        const std::string_view kind = Unicode::Category(letter);
        const bool isSpace = kind.starts_with('Z') || (letter >= U'\t' && letter <= U'\r') || letter == 0x85;
        return isSpace || kind.starts_with('S');
    };
    return letters.size() <= mostLetters && std::ranges::none_of(letters, isRefused);
}
