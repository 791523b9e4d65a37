#pragma once

#include <string>
#include <string_view>

/// What the Unicode tables say about characters.
namespace Unicode {

/// The character's general category by its two letters: "Lu", "Nd", "So", "Zs".
std::string_view Category(char32_t character);

/// Each broken byte sequence reads as U+FFFD.
std::u32string FromUtf8(std::string_view text);
std::string ToUtf8(std::u32string_view text);

/// The same in every language setting.
std::string LowerCase(std::string_view text);

}  // namespace Unicode
