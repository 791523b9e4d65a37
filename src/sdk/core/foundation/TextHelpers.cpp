/*
 * Stateless helpers that test optional texts, make ids, write packed addresses in dotted form and
 * percent-escape values.
 */
#include "sdk/core/foundation/TextHelpers.h"

#include <fmt/core.h>

#include "engine/system/ciphers/Crypto.h"

namespace JUX {

bool StringHelper::IsEmpty(Text text) {
    return !text || text->empty();
}
bool StringHelper::IsEquals(Text a, Text b) {
    // Two absent texts are equal, but an absent one differs from an empty one.
    return a == b;
}
bool StringHelper::StartWith(Text text, Text prefix) {
    return text && prefix && text->starts_with(*prefix);
}

std::string IDsHelper::GetUUID() {
    return Crypto::RandomUuid();
}

std::string IPHelper::LongToIp(std::int64_t value) {
    return fmt::format("{}.{}.{}.{}", value >> 24 & 255, value >> 16 & 255, value >> 8 & 255, value & 255);
}

std::string URLEncodeHelper::EscapeURL(std::string_view text, bool isPlusForSpace) {
    return Encode(text, isPlusForSpace);
}

std::string URLEncodeHelper::Encode(std::string_view text, bool isPlusForSpace) {
    constexpr std::string_view special = "&;:<>=?'/\\!#%+$,{}|^[]@\"`";
    std::string escaped;
    for (const char letter : text) {
        // Unsigned, so that bytes above 127 format as two digits: "é" in UTF-8 becomes "%c3%a9".
        const auto byte = static_cast<unsigned char>(letter);
        if (letter == ' ')
            escaped += isPlusForSpace ? "+" : "%20";
        else if (letter == ':' && !isPlusForSpace)
            escaped += letter;
        else if (byte < 0x20 || byte > 0x7e || special.find(letter) != special.npos)
            escaped += fmt::format("%{:02x}", byte);
        else
            escaped += letter;
    }
    return escaped;
}

}  // namespace JUX
