#pragma once

#include <stdexcept>
#include <string>
#include <utility>

#include <nlohmann/json.hpp>

#include "engine/system/JsonFwd.h"
#include "ivra/core/State.h"
#include "native/Packed.h"

template <class T>
concept IsMap = requires {
    typename T::mapped_type;
};
template <class T>
concept IsVector = requires(T& value) {
    value.emplace_back();
};

/// Records in a player's file: a list of the fields' values, in their order. A map is a list of its pairs.
template <class T>
Json ToJson(const T& value) {
    if constexpr (std::is_enum_v<T>) {
        return static_cast<std::underlying_type_t<T>>(value);
    } else if constexpr (std::is_same_v<T, Bool8>) {
        return value.value;
    } else if constexpr (std::is_arithmetic_v<T>) {
        return value;
    } else if constexpr (packed::IsFixedText<T>::value) {
        return std::string(value);
    } else {
        Json list = Json::array();
        if constexpr (IsMap<T>)
            for (const auto& [key, element] : value)
                list.push_back({ToJson(key), ToJson(element)});
        else if constexpr (IsVector<T> || packed::IsArray<T>::value)
            for (const auto& element : value)
                list.push_back(ToJson(element));
        else
            packed::WithFields(value, [&](const auto&... fields) { (list.push_back(ToJson(fields)), ...); });
        return list;
    }
}

/// What the file doesn't hold stays as it is. What it holds as something else throws.
template <class T>
void FromJson(const Json& json, T& value) {
    if (json.is_null()) return;
    const auto expect = [](bool isSo) {
        if (!isSo) throw std::runtime_error("a value is of the wrong kind");
    };
    if constexpr (std::is_enum_v<T>) {
        expect(json.is_number_integer());
        value = static_cast<T>(json.get<std::underlying_type_t<T>>());
    } else if constexpr (std::is_same_v<T, Bool8> || std::is_same_v<T, bool>) {
        expect(json.is_boolean());
        value = json.get<bool>();
    } else if constexpr (std::is_arithmetic_v<T>) {
        expect(std::is_integral_v<T> ? json.is_number_integer() : json.is_number());
        value = json.get<T>();
    } else if constexpr (packed::IsFixedText<T>::value) {
        expect(json.is_string());
        value = json.get<std::string>();
    } else {
        expect(json.is_array());
        if constexpr (IsMap<T> || IsVector<T>) value.clear();
        std::size_t place = 0;
        const auto next = [&](auto& part) {
            if (place < json.size()) FromJson(json[place++], part);
        };
        if constexpr (IsMap<T>)
            for (const Json& pair : json) {
                typename T::key_type key{};
                FromJson(pair.at(0), key);
                FromJson(pair.at(1), value[key]);
            }
        else if constexpr (IsVector<T>)
            for (const Json& element : json)
                FromJson(element, value.emplace_back());
        else if constexpr (packed::IsArray<T>::value)
            for (auto& element : value)
                next(element);
        else
            packed::WithFields(value, [&](auto&... fields) { (next(fields), ...); });
    }
}
/// The value of that name.
template <class T>
void FromJson(const Json& json, const char* name, T& value) {
    if (json.is_object()) FromJson(json.value(name, Json()), value);
}

namespace state {

/// A part that is one value. It begins as its type does.
///
///     const state::Kept keptStations("stations", stations);
struct Kept : Part {
    /// `wasRead` runs with each player, also with one who has none yet.
    template <class T>
    Kept(std::string name, T& value, void (*wasRead)() = nullptr)
        : Part(
              std::move(name), [&value] { return ToJson(value); },
              [&value, wasRead](const Json& json) {
                  value = T{};
                  FromJson(json, value);
                  if (wasRead) wasRead();
              }) {}
};

}  // namespace state
