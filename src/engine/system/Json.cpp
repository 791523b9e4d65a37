#include "engine/system/Json.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>
#include <stdexcept>

namespace {

[[noreturn]] void Refuse(const char* wanted) {
    throw std::runtime_error(std::string("a JSON value is no ") + wanted);
}

/// The whole text as a number.
template <class T>
bool Reads(const Json& value, T& number) {
    const auto* text = value.get_ptr<const std::string*>();
    if (!text) return false;
    const char* end = text->data() + text->size();
    const auto [rest, error] = std::from_chars(text->data(), end, number);
    return error == std::errc() && rest == end;
}

}  // namespace

Json ParseJson(std::string_view text) {
    try {
        return Json::parse(text, nullptr, true, true);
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
    std::int64_t number = 0;
    if (Reads(value, number)) return number;
    if (value.is_number_unsigned() && value.get<std::uint64_t>() > highest) Refuse("whole number");
    if (value.is_number_integer()) return value.get<std::int64_t>();
    if (!value.is_number_float() || std::abs(value.get<double>()) >= 0x1p63) Refuse("whole number");
    return std::llround(value.get<double>());
}

double JsonNumber(const Json& value) {
    double number = 0;
    if (Reads(value, number)) return number;
    if (!value.is_number()) Refuse("number");
    return value.get<double>();
}
