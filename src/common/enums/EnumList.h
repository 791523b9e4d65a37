#pragma once

#include <concepts>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>

#include <fmt/format.h>

#include "engine/core/TypeName.h"

/// Enumerations whose names are shown or logged, or that are made from plain numbers, stand in list files:
///
///     // shop/ShopEnums.inc
///     ENUM_BEGIN(eCurrencyType, std::int32_t)
///         ENTRY(None)
///         ENTRY(Coin, 5)
///     ENUM_END(eCurrencyType)
///
/// The header makes the types of the list, inside the namespace that they belong to; one source file makes
/// the lists of their values:
///
///     #define ENUM_LIST "shop/ShopEnums.inc"
///     #include "common/enums/EnumTypes.inc"       // in the header
///     #include "common/enums/EnumValues.inc"      // in the source file, in the same namespace
template <class T>
struct EnumEntry {
    T value;
    std::string_view name;
};

/// `EnumList(eCurrencyType())` gives all values in their order.
template <class T>
concept ListedEnum = std::is_enum_v<T> && requires(T value) {
    { EnumList(value) } -> std::same_as<std::span<const EnumEntry<T>>>;
};

/// The value's own name; none when the list doesn't have the value.
template <ListedEnum T>
std::string_view EnumName(T value) {
    for (const auto& entry : EnumList(value))
        if (entry.value == value) return entry.name;
    return {};
}

/// Any value as it stands in a log line: a listed enumeration by its name, what has no text by its type.
template <class T>
std::string TextOf(const T& value) {
    if constexpr (ListedEnum<T>) {
        if (const auto name = EnumName(value); !name.empty()) return std::string(name);
    }
    if constexpr (std::is_enum_v<T>)
        return std::to_string(static_cast<std::underlying_type_t<T>>(value));
    else if constexpr (fmt::is_formattable<T>::value)
        return fmt::format("{}", value);
    else
        return std::string(TypeName<T>());
}
