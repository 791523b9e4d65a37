#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

/// Small work on texts that never fails.
namespace StringHelper {

/// A value that a format shows.
class Shown {
public:
    Shown(std::signed_integral auto value) : value(std::int64_t{value}) {}
    Shown(std::unsigned_integral auto value) : value(std::uint64_t{value}) {}
    Shown(std::floating_point auto value) : value(double{value}) {}
    Shown(std::string_view value) : value(value) {}
    Shown(const std::string& value) : value(std::string_view(value)) {}
    Shown(const char* value) : value(std::string_view(value)) {}

    const std::variant<std::int64_t, std::uint64_t, double, std::string_view> value;
};

/// Puts the values where the text says `{0}`, `{1}`: also `{0,5}` for a width (negative: on the left),
/// `{0:0.00}` and `{0:#,##0}` for the digits of a number, and `{{` for a brace. A text that asks for a value
/// which isn't given, or is no format, gives the empty text and a line in the log.
std::string Format(std::string_view format, std::span<const Shown> values);
template <class... T>
std::string Format(std::string_view format, const T&... values) {
    return Format(format, std::span<const Shown>(std::vector<Shown>{Shown(values)...}));
}

/// A text that may be missing: `std::nullopt`, which is not the empty text.
using Given = std::optional<std::string_view>;
inline bool IsEmpty(Given data) {
    return !data || data->empty();
}
inline bool Equals(Given left, Given right) {
    return left == right;
}
inline bool StartWith(Given text, Given startWith) {
    return text && startWith && text->starts_with(*startWith);
}

/// What a text takes up in messages.
inline std::size_t Length(std::string_view value) {
    return value.size();
}
inline std::span<const std::byte> Bytes(std::string_view value) {
    return std::as_bytes(std::span(value));
}

/// The longest head of whole characters that has fewer than so many bytes: what names and notices may send.
std::string ClipByBytes(std::string_view text, std::size_t count);

}  // namespace StringHelper
