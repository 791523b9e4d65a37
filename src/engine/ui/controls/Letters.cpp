/*
 * Walks UTF-8 text letter by letter with ICU's macros. Positions are byte offsets that the caller
 * keeps at the start of a letter; Take does the decoding for After and Count.
 */
#include "engine/ui/controls/Letters.h"

#include <unicode/utf8.h>

namespace Letters {

char32_t Take(std::string_view text, int& byte) {
    const int length = static_cast<int>(text.size());
    UChar32 letter = 0;
    U8_NEXT_OR_FFFD(text.data(), byte, length, letter);
    return static_cast<char32_t>(letter);
}

int After(std::string_view text, int byte) {
    // At the end there is no byte to read, so the position stays there.
    if (byte < static_cast<int>(text.size())) Take(text, byte);
    return byte;
}

int Before(std::string_view text, int byte) {
    if (byte > 0) U8_BACK_1(reinterpret_cast<const std::uint8_t*>(text.data()), 0, byte);
    return byte;
}

int Count(std::string_view text) {
    int count = 0;
    for (int byte = 0; byte < static_cast<int>(text.size()); ++count)
        Take(text, byte);
    return count;
}

void Append(std::string& text, char32_t letter) {
    char bytes[U8_MAX_LENGTH];
    int length = 0;
    bool failed = false;
    // A surrogate or a number above 0x10FFFF sets failed, and the text stays as it was.
    U8_APPEND(bytes, length, U8_MAX_LENGTH, static_cast<UChar32>(letter), failed);
    if (!failed) text.append(bytes, static_cast<std::size_t>(length));
}

}  // namespace Letters
