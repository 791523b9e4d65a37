/*
 * Fills numbered places such as "{0:N0}" in a text with values, and cuts UTF-8 text to a limit in
 * bytes. `Format` walks through the text and gives each place to `Fill`, which splits it into
 * index, width and format. `Show` writes the value; for a number with a format, `ReadDigits` reads
 * the rules and `Arrange` applies them. The helpers throw on bad input, and `Format` alone catches
 * it, so a half-filled text is never returned.
 */
#include "common/StringHelper.h"

#include <optional>
#include <stdexcept>

#include <fmt/core.h>

#include "engine/core/Log.h"
#include "engine/system/NumberIn.h"

namespace StringHelper {
namespace {

/// How the digits of a number are written.
struct Digits {
    int whole = 1;         // at least so many before the point
    int decimals = 0;      // always so many behind it
    int maxDecimals = 0;   // further ones only when they aren't 0
    bool grouped = false;  // 1,234,567
};

int ToNumber(std::string_view text, int otherwise) {
    // Only a number left out takes the default; text that is there but can't be read throws.
    if (text.empty()) return otherwise;
    const auto number = NumberIn<int>(text);
    if (!number) throw std::invalid_argument("no number");
    return *number;
}

/// Reads "0.00", "#,##0", "D2", "N0" and "F1".
Digits ReadDigits(std::string_view format) {
    Digits digits;
    // Needs a format of at least one character; `Show` handles the empty one itself.
    const std::string_view rest = format.substr(1);
    switch (format[0]) {
        case 'D':
        case 'd':
            digits.whole = ToNumber(rest, 1);
            return digits;
        case 'N':
        case 'n':
        case 'F':
        case 'f':
            digits.decimals = digits.maxDecimals = ToNumber(rest, 2);
            digits.grouped = format[0] == 'N' || format[0] == 'n';
            return digits;
        default:
            break;
    }
    // Counted up from 0 by the pattern: "#,##0.0#" gives whole 1, decimals 1, maxDecimals 2, and
    // grouped.
    digits.whole = 0;
    bool behind = false;
    for (const char sign : format) {
        if (sign == '.') {
            behind = true;
        } else if (sign == ',' && !behind) {
            digits.grouped = true;
        } else if (sign == '0' || sign == '#') {
            if (behind) ++digits.maxDecimals;
            if (sign == '0') ++(behind ? digits.decimals : digits.whole);
        } else {
            // A comma behind the point ends here too.
            throw std::invalid_argument("no format of digits");
        }
    }
    return digits;
}

/// `number` is written plainly, with enough decimals.
std::string Arrange(std::string number, const Digits& digits) {
    // The sign is set aside so that padding counts digits alone: -5 with "D3" becomes -005.
    const bool negative = number.starts_with('-');
    if (negative) number.erase(0, 1);
    const std::size_t point = std::min(number.find('.'), number.size());
    std::string whole = number.substr(0, point);
    std::string decimals = point < number.size() ? number.substr(point + 1) : "";
    // Drops zeros down to the required decimals: 2.50 with "0.0#" becomes 2.5.
    while (static_cast<int>(decimals.size()) > digits.decimals && decimals.ends_with('0'))
        decimals.pop_back();
    // A lone zero counts as no digit, so 0.5 with "#.##" becomes .5; the padding puts it back
    // where the format asks for one.
    if (whole == "0") whole.clear();
    if (static_cast<int>(whole.size()) < digits.whole) whole.insert(0, digits.whole - whole.size(), '0');
    // Commas come after the padding and from the right, so that the places still to come don't
    // shift: 1234567 gets them at 4, then at 1.
    if (digits.grouped)
        for (int place = static_cast<int>(whole.size()) - 3; place > 0; place -= 3)
            whole.insert(place, 1, ',');
    return (negative ? "-" : "") + whole + (decimals.empty() ? "" : "." + decimals);
}

std::string Plain(auto value) {
    return fmt::format("{}", value);
}
/// With as many digits as tell a float from others, if it came as one: 1.1 has more of them as a double.
std::string Plain(double value) {
    const auto single = static_cast<float>(value);
    return single == value ? fmt::format("{}", single) : fmt::format("{}", value);
}

std::string Show(const Shown& shown, std::string_view format) {
    return std::visit(
        [&]<class T>(const T& value) {
            if constexpr (std::is_same_v<T, std::string_view>) {
                return std::string(value);
            } else {
                if (format.empty()) return Plain(value);
                // A double is rounded to maxDecimals, while a whole number gets just the required
                // zeros: 7 with "F2" becomes 7.00.
                const Digits digits = ReadDigits(format);
                if constexpr (std::is_same_v<T, double>)
                    return Arrange(fmt::format("{:.{}f}", value, digits.maxDecimals), digits);
                else
                    return Arrange(fmt::format("{}.{}", value, std::string(digits.decimals, '0')), digits);
            }
        },
        shown.value);
}

/// What stands between the braces: a number, perhaps ",width", perhaps ":format".
std::string Fill(std::string_view place, std::span<const Shown> values) {
    // The colon is sought first because a format may hold a comma itself: in "{0:#,##0}" it
    // belongs to the format and gives no width.
    const std::size_t colon = std::min(place.find(':'), place.size());
    const std::string_view format = colon < place.size() ? place.substr(colon + 1) : "";
    const std::size_t comma = std::min(place.find(','), colon);
    const int width = comma < colon ? ToNumber(place.substr(comma + 1, colon - comma - 1), 0) : 0;
    // A missing index becomes -1 and is refused below.
    const int index = ToNumber(place.substr(0, comma), -1);
    if (index < 0 || index >= static_cast<int>(values.size())) throw std::out_of_range("no such value");
    const std::string text = Show(values[index], format);
    // A negative width puts the spaces behind the text, a positive one before it; longer text
    // isn't cut.
    return width < 0 ? fmt::format("{:<{}}", text, -width) : fmt::format("{:>{}}", text, width);
}

}  // namespace

std::string Format(std::string_view format, std::span<const Shown> values) {
    try {
        std::string text;
        for (std::size_t i = 0; i < format.size(); ++i) {
            const char sign = format[i];
            if (sign != '{' && sign != '}') {
                text += sign;
            } else if (i + 1 < format.size() && format[i + 1] == sign) {
                text += format[++i];
            } else {
                // A single closing brace finds itself here, hence the separate test of the sign.
                const std::size_t end = format.find('}', i);
                if (sign == '}' || end == format.npos) throw std::invalid_argument("a lonely brace");
                text += Fill(format.substr(i + 1, end - i - 1), values);
                i = end;
            }
        }
        return text;
    } catch (const std::exception&) {
        Log::Error("Format error : {}", format);
        return {};
    }
}

std::string ClipByBytes(std::string_view text, std::size_t count) {
    if (text.size() < count) return std::string(text);
    // The result stays shorter than `count`, so a text of exactly that size is cut as well; a
    // count of 0 gives an empty text.
    std::size_t end = count > 0 ? count - 1 : 0;
    const auto isInside = [&] { return (static_cast<unsigned char>(text[end]) & 0xc0) == 0x80; };
    // Steps back to the first byte of a character, so none is split: two characters of 3 bytes
    // each with a count of 6 go from 5 back to 3, which keeps the first.
    while (end > 0 && isInside())
        --end;
    return std::string(text.substr(0, end));
}

}  // namespace StringHelper
