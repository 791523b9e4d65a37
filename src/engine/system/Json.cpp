/*
 * Reads JSON text into a document and turns single values of it into text or whole numbers.
 * ParseJson does the first step, and JsonText and JsonInt then work on the values found in it.
 * Errors leave here as runtime errors.
 */
#include "engine/system/Json.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <stdexcept>

#include "engine/system/NumberIn.h"

namespace {

[[noreturn]] void Refuse(const char* wanted) {
    throw std::runtime_error(std::string("a JSON value is no ") + wanted);
}

}  // namespace

Json ParseJson(std::string_view text) {
    // Whoever walks through deeper ones, be it only to free them, runs out of stack.
    const auto isSound = [](int depth, Json::parse_event_t, const Json&) {
        constexpr int deepest = 200;
        if (depth > deepest) throw std::runtime_error("JSON of too many levels");
        return true;
    };
    try {
        // The two flags ask for exceptions and for comments to be skipped. The depth error isn't a
        // parse error, so it passes the handler unchanged.
        return Json::parse(text, isSound, true, true);
    } catch (const Json::parse_error& error) {
        const std::size_t end = std::min(error.byte, text.size());
        const auto line = 1 + std::count(text.begin(), text.begin() + static_cast<std::ptrdiff_t>(end), '\n');
        throw std::runtime_error("line " + std::to_string(line) + ": not valid JSON");
    }
}

std::string JsonText(const Json& value) {
    if (value.is_string()) return value.get<std::string>();
    if (value.is_primitive() && !value.is_null()) return value.dump();
    Refuse("text");
}

std::int64_t JsonInt(const Json& value) {
    constexpr auto highest = static_cast<std::uint64_t>(std::numeric_limits<std::int64_t>::max());
    if (const auto* text = value.get_ptr<const std::string*>())
        if (const auto number = NumberIn<std::int64_t>(*text)) return *number;
    // Read as a signed number, such a value would wrap to a negative one.
    if (value.is_number_unsigned() && value.get<std::uint64_t>() > highest) Refuse("whole number");
    if (value.is_number_integer()) return value.get<std::int64_t>();
    // 0x1p63 is the first double above the range, where llround has no defined result. Within it
    // 2.5 becomes 3.
    if (!value.is_number_float() || std::abs(value.get<double>()) >= 0x1p63) Refuse("whole number");
    return std::llround(value.get<double>());
}
