#pragma once

#include <cstdint>
#include <unordered_map>

#include "common/enums/EnumList.h"
#include "engine/core/Log.h"

/// From plain numbers to the values of a listed enumeration. `showErrLog` logs a number that has none.
namespace EnumUtility {

template <ListedEnum T>
bool TryToEnum(std::int32_t val, T& outVal, T defaultVal, bool showErrLog) {
    static const auto& values = *[] {
        auto* all = new std::unordered_map<std::int32_t, T>;
        for (const auto& entry : EnumList(T()))
            all->emplace(static_cast<std::int32_t>(entry.value), entry.value);
        return all;
    }();
    const auto found = values.find(val);
    outVal = found == values.end() ? defaultVal : found->second;
    if (found != values.end()) return true;
    if (showErrLog) Log::Error("要求將值轉成例外的列舉值：({}) {}", TypeName<T>(), val);
    return false;
}

template <ListedEnum T>
T ToEnum(std::int32_t val, T defaultVal, bool showErrLog) {
    T value;
    TryToEnum(val, value, defaultVal, showErrLog);
    return value;
}

template <ListedEnum T>
bool IsDefined(std::int32_t val, bool showErrLog) {
    T value;
    return TryToEnum(val, value, T(), showErrLog);
}

/// Whether the number is a value of the enumeration, and this one.
template <ListedEnum T>
bool Equals(std::int32_t valA, T valB, bool showErrLog) {
    T value;
    return TryToEnum(valA, value, T(), showErrLog) && value == valB;
}

}  // namespace EnumUtility
