#pragma once

#include <charconv>
#include <optional>
#include <string_view>
#include <type_traits>

/// The number that a text is, and nothing else: none for "12a", " 12", "" and what is too large for the type.
template <class Number>
std::optional<Number> NumberIn(std::string_view text, [[maybe_unused]] int base = 10) {
    Number number{};
    const char* end = text.data() + text.size();
    std::from_chars_result read;
    if constexpr (std::is_floating_point_v<Number>)
        read = std::from_chars(text.data(), end, number);
    else
        read = std::from_chars(text.data(), end, number, base);
    return read.ec == std::errc() && read.ptr == end ? std::optional(number) : std::nullopt;
}
