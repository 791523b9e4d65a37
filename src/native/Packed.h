#pragma once

#include <algorithm>
#include <array>
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>

#include "engine/math/Vector.h"
#include "native/Views.h"

// How values cross the boundary to the game library, and lie in messages: field by field, back to back,
// numbers little-endian. A record is a plain struct that says nothing about it, unless its fields are
// aligned:
//
//     struct GridTransform {
//         static constexpr int packing = 8;  // fields stand at multiples of their width, up to this
//         GridPosition pos;
//         std::int32_t rotation;
//     };
//     static_assert(PackedSize<GridTransform> == 12);

/// A truth value of one byte. A plain `bool` takes four.
struct Bool8 {
    bool value = false;
    Bool8() = default;
    Bool8(bool value) : value(value) {}
    operator bool() const { return value; }
};

/// An inline text of N bytes that ends at the first zero byte. We always write one: a longer text is cut
/// before the character that doesn't fit.
template <std::size_t N>
struct FixedText {
    std::array<char, N> bytes{};

    FixedText() = default;
    FixedText(std::string_view text) {
        std::size_t length = std::min({text.size(), N - 1, text.find('\0')});
        while (length > 0 && length < text.size() && (text[length] & 0xc0) == 0x80)
            --length;
        std::copy_n(text.begin(), length, bytes.begin());
    }
    FixedText(const char* text) : FixedText(std::string_view(text)) {}
    FixedText(const std::string& text) : FixedText(std::string_view(text)) {}

    std::string_view Text() const {
        return {bytes.data(),
                static_cast<std::size_t>(std::find(bytes.begin(), bytes.end(), '\0') - bytes.begin())};
    }
    operator std::string_view() const { return Text(); }
    operator std::string() const { return std::string(Text()); }
    friend bool operator==(const FixedText& a, const FixedText& b) { return a.Text() == b.Text(); }
};

struct Vector2Int {
    std::int32_t x = 0, y = 0;
    friend bool operator==(const Vector2Int&, const Vector2Int&) = default;
};

namespace packed {

/// Stands for a field of any type while the fields of a record are counted.
struct AnyField {
    template <class T>
    operator T() const;
};

template <class Record, std::size_t... I>
constexpr bool TakesFields(std::index_sequence<I...>) {
    return requires {
        Record{(static_cast<void>(I), AnyField{})...};
    };
}

template <class Record, std::size_t Count = 1>
constexpr std::size_t CountFields() {
    if constexpr (std::is_empty_v<Record>)
        return 0;
    else if constexpr (TakesFields<Record>(std::make_index_sequence<Count + 1>{}))
        return CountFields<Record, Count + 1>();
    else
        return Count;
}

/// Calls `use` with a reference to every field, in order.
template <class Record, class Use>
constexpr decltype(auto) WithFields(Record& record, Use&& use) {
    constexpr std::size_t count = CountFields<std::remove_const_t<Record>>();
    if constexpr (count == 0) {
        return use();
    }
#define PACKED_FIELDS(number, ...)        \
    else if constexpr (count == number) { \
        auto& [__VA_ARGS__] = record;     \
        return use(__VA_ARGS__);          \
    }
#include "native/PackedFields.inc"
#undef PACKED_FIELDS
    else {
        static_assert(count == 0, "a record with more fields than PackedFields.inc lists");
    }
}

template <class T>
struct IsArray : std::false_type {};
template <class T, std::size_t N>
struct IsArray<std::array<T, N>> : std::true_type {};
/// Numbers back to back lie in memory as they cross.
template <class T>
struct IsNumbers : std::false_type {};
template <class T, std::size_t N>
requires(std::is_arithmetic_v<T> && !std::is_same_v<T, bool>) struct IsNumbers<std::array<T, N>>
    : std::true_type {
};
template <class T>
struct IsFixedText : std::false_type {};
template <std::size_t N>
struct IsFixedText<FixedText<N>> : std::true_type {};

template <class Record>
constexpr int PackingOf() {
    if constexpr (requires { Record::packing; })
        return Record::packing;
    else
        return 1;
}

struct Shape {
    std::size_t size = 0;
    std::size_t alignment = 1;
};

constexpr std::size_t RoundUp(std::size_t offset, std::size_t alignment) {
    return (offset + alignment - 1) / alignment * alignment;
}

template <class T>
constexpr Shape ShapeOf();

template <class Record, class... Fields>
constexpr Shape ShapeOfFields(std::type_identity<std::tuple<Fields...>>) {
    constexpr std::size_t packing = PackingOf<Record>();
    Shape all;
    const auto add = [&](Shape field) {
        const std::size_t alignment = std::min(field.alignment, packing);
        all.size = RoundUp(all.size, alignment) + field.size;
        all.alignment = std::max(all.alignment, alignment);
    };
    (add(ShapeOf<Fields>()), ...);
    all.size = RoundUp(all.size, all.alignment);
    return all;
}

/// A struct whose fields cross one by one.
template <class T>
inline constexpr bool IsRecord =
    std::is_aggregate_v<T> && !IsArray<T>::value && !std::is_same_v<T, NPtr> && !std::is_same_v<T, NString> &&
    !std::is_same_v<T, NArray> && !std::is_same_v<T, Vector2> && !std::is_same_v<T, Vector3>;

template <class Record>
using FieldsOf = decltype(WithFields(std::declval<Record&>(), [](auto&... fields) {
    return std::type_identity<std::tuple<std::remove_cvref_t<decltype(fields)>...>>{};
}));

template <class T>
constexpr Shape ShapeOf() {
    if constexpr (std::is_same_v<T, bool>) {
        return {4, 4};
    } else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
        return {sizeof(T), sizeof(T)};
    } else if constexpr (std::is_same_v<T, Bool8>) {
        return {1, 1};
    } else if constexpr (std::is_same_v<T, Vector3>) {
        return {12, 4};
    } else if constexpr (std::is_same_v<T, Vector2>) {
        return {8, 4};
    } else if constexpr (std::is_same_v<T, NPtr> || std::is_same_v<T, NString>) {
        return {8, 8};
    } else if constexpr (std::is_same_v<T, NArray>) {
        return {16, 8};
    } else if constexpr (IsFixedText<T>::value) {
        return {sizeof(T), 1};
    } else if constexpr (IsArray<T>::value) {
        constexpr Shape element = ShapeOf<typename T::value_type>();
        return {element.size * std::tuple_size_v<T>, element.alignment};
    } else {
        return ShapeOfFields<T>(FieldsOf<T>{});
    }
}

}  // namespace packed

template <class T>
inline constexpr std::size_t PackedSize = packed::ShapeOf<T>().size;

/// Writes the value at an address, aligned or not. Gaps between aligned fields stay as they are.
template <class T>
void Pack(std::byte* to, const T& value) {
    if constexpr (std::is_same_v<T, bool>) {
        Pack<std::int32_t>(to, value ? 1 : 0);
    } else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T> || std::is_same_v<T, Bool8> ||
                         std::is_same_v<T, Vector3> || std::is_same_v<T, Vector2> ||
                         std::is_same_v<T, NPtr> || std::is_same_v<T, NString> || std::is_same_v<T, NArray> ||
                         packed::IsFixedText<T>::value || packed::IsNumbers<T>::value) {
        static_assert(sizeof(T) == PackedSize<T>);
        std::memcpy(to, static_cast<const void*>(&value), sizeof value);
    } else if constexpr (packed::IsArray<T>::value) {
        for (std::size_t i = 0; i < value.size(); ++i)
            Pack(to + i * PackedSize<typename T::value_type>, value[i]);
    } else {
        packed::WithFields(value, [&](const auto&... fields) {
            std::size_t offset = 0;
            const auto write = [&]<class Field>(const Field& field) {
                constexpr std::size_t packing = packed::PackingOf<T>();
                offset = packed::RoundUp(offset, std::min(packed::ShapeOf<Field>().alignment, packing));
                Pack(to + offset, field);
                offset += PackedSize<Field>;
            };
            (write(fields), ...);
        });
    }
}

/// Reads the value at an address, aligned or not.
template <class T>
void Unpack(const std::byte* from, T& value) {
    if constexpr (std::is_same_v<T, bool> || std::is_same_v<T, Bool8>) {
        value = from[0] != std::byte{0};
    } else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T> || std::is_same_v<T, Vector3> ||
                         std::is_same_v<T, Vector2> || std::is_same_v<T, NPtr> ||
                         std::is_same_v<T, NString> || std::is_same_v<T, NArray> ||
                         packed::IsNumbers<T>::value) {
        std::memcpy(static_cast<void*>(&value), from, sizeof value);
    } else if constexpr (packed::IsFixedText<T>::value) {
        std::memcpy(value.bytes.data(), from, value.bytes.size());
    } else if constexpr (packed::IsArray<T>::value) {
        for (std::size_t i = 0; i < value.size(); ++i)
            Unpack(from + i * PackedSize<typename T::value_type>, value[i]);
    } else {
        packed::WithFields(value, [&](auto&... fields) {
            std::size_t offset = 0;
            const auto read = [&]<class Field>(Field& field) {
                constexpr std::size_t packing = packed::PackingOf<T>();
                offset = packed::RoundUp(offset, std::min(packed::ShapeOf<Field>().alignment, packing));
                Unpack(from + offset, field);
                offset += PackedSize<Field>;
            };
            (read(fields), ...);
        });
    }
}

/// Makes the value from what lies at an address.
template <class T>
T Unpacked(const void* from) {
    const auto* bytes = static_cast<const std::byte*>(from);
    if constexpr (packed::IsRecord<T>) {
        // Field by field: a record that is emptied first takes several times as long.
        return [bytes]<class... Fields>(std::type_identity<std::tuple<Fields...>>) {
            [[maybe_unused]] std::size_t offset = 0;
            [[maybe_unused]] const auto next = [&]<class Field>(std::type_identity<Field>) {
                constexpr std::size_t packing = packed::PackingOf<T>();
                const std::size_t begin =
                    packed::RoundUp(offset, std::min(packed::ShapeOf<Field>().alignment, packing));
                offset = begin + PackedSize<Field>;
                return Unpacked<Field>(bytes + begin);
            };
            return T{next(std::type_identity<Fields>{})...};
        }(packed::FieldsOf<T>{});
    } else {
        T value{};
        Unpack(bytes, value);
        return value;
    }
}
