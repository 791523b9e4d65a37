#pragma once

#include <array>
#include <cstddef>
#include <optional>
#include <utility>

#include "common/enums/EnumList.h"
#include "engine/core/Log.h"

/// Fixed pairs of two enumerations, or of numbers and an enumeration, that answer in both directions:
///
///     constexpr TwoEnumOrIntSwitch terrainBuffs = std::to_array<std::pair<std::int32_t, eBuffType>>({...});
///     if (const auto buff = terrainBuffs.tryGetB(terrain, true)) ...
///
/// No value stands in two pairs; the compiler refuses such a list.
template <class TEnumA, class TEnumB, std::size_t size>
class TwoEnumOrIntSwitch {
public:
    using Pairs = std::array<std::pair<TEnumA, TEnumB>, size>;

    consteval TwoEnumOrIntSwitch(const Pairs& mapAToB) : _pairs(mapAToB) {
        for (std::size_t i = 0; i < size; ++i)
            for (std::size_t k = 0; k < i; ++k)
                if (_pairs[i].first == _pairs[k].first || _pairs[i].second == _pairs[k].second)
                    throw "a value stands in two pairs";
    }

    /// The value of the other side; none without a pair, with a line in the log if `showErr`.
    std::optional<TEnumA> tryGetA(TEnumB enumB, bool showErr) const {
        for (const auto& [a, b] : _pairs)
            if (b == enumB) return a;
        if (showErr) LogMissing<TEnumA>(enumB);
        return std::nullopt;
    }
    std::optional<TEnumB> tryGetB(TEnumA enumA, bool showErr) const {
        for (const auto& [a, b] : _pairs)
            if (a == enumA) return b;
        if (showErr) LogMissing<TEnumB>(enumA);
        return std::nullopt;
    }

    /// The same, with a line in the log and the value 0 without a pair.
    TEnumA getA(TEnumB enumB) const { return tryGetA(enumB, true).value_or(TEnumA()); }
    TEnumB getB(TEnumA enumA) const { return tryGetB(enumA, true).value_or(TEnumB()); }

    bool containA(TEnumA enumA) const { return tryGetB(enumA, false).has_value(); }
    bool containB(TEnumB enumB) const { return tryGetA(enumB, false).has_value(); }

private:
    template <class Wanted, class Given>
    static void LogMissing(Given given) {
        Log::Error("沒有對應的列舉設定：{} => {}", TextOf(given), TypeName<Wanted>());
    }

    Pairs _pairs;
};
