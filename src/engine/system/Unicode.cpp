/*
 * Answers questions about characters with the help of ICU and converts between UTF-8 and single
 * code points. Text that can't be represented becomes U+FFFD instead of an error, in both
 * directions.
 */
#include "engine/system/Unicode.h"

#include <unicode/locid.h>
#include <unicode/uchar.h>
#include <unicode/unistr.h>
#include <unicode/utf8.h>

namespace Unicode {

std::string_view Category(char32_t character) {
    // The order is that of ICU's category numbers, which serve as the index.
    static constexpr std::string_view names[] = {"Cn", "Lu", "Ll", "Lt", "Lm", "Lo", "Mn", "Me", "Mc", "Nd",
                                                 "Nl", "No", "Zs", "Zl", "Zp", "Cc", "Cf", "Co", "Cs", "Pd",
                                                 "Ps", "Pe", "Pc", "Po", "Sm", "Sc", "Sk", "So", "Pi", "Pf"};
    static_assert(std::size(names) == U_CHAR_CATEGORY_COUNT);
    return names[u_charType(static_cast<UChar32>(character))];
}

std::u32string FromUtf8(std::string_view text) {
    std::u32string characters;
    for (std::size_t place = 0; place < text.size();) {
        UChar32 character;
        // The macro moves place on by at least one byte, also for a broken sequence, so the loop
        // ends.
        U8_NEXT_OR_FFFD(text.data(), place, text.size(), character);
        characters += static_cast<char32_t>(character);
    }
    return characters;
}

std::string ToUtf8(std::u32string_view text) {
    std::string bytes;
    for (const char32_t character : text) {
        char part[U8_MAX_LENGTH];
        std::size_t length = 0;
        UBool broken = false;
        // Surrogates and values above 0x10FFFF set the flag.
        U8_APPEND(part, length, sizeof part, static_cast<UChar32>(character), broken);
        if (broken)
            bytes += "\xEF\xBF\xBD";
        else
            bytes.append(part, length);
    }
    return bytes;
}

std::string LowerCase(std::string_view text) {
    std::string lower;
    const auto length = static_cast<int32_t>(text.size());
    // The root locale keeps the result independent of the user's language: Turkish rules would
    // turn "I" into a dotless letter.
    icu::UnicodeString::fromUTF8({text.data(), length}).toLower(icu::Locale::getRoot()).toUTF8String(lower);
    return lower;
}

}  // namespace Unicode
