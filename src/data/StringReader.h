#pragma once

#include <cstdint>
#include <string>

#include "common/StringHelper.h"

/// Texts of the current language by their id, and how the game writes times and amounts.
namespace StringReader {

/// The text, or the id's digits when there is none.
std::string GetString(std::int32_t textId);
/// With the values in the places that the text has for them: "Level {0}".
template <class First, class... Others>
std::string GetString(std::int32_t textId, const First& first, const Others&... others) {
    return StringHelper::Format(GetString(textId), first, others...);
}
inline std::string GetStringEX(std::int32_t textId) {
    return GetString(textId);
}

/// "Lv. 5".
template <class Level>
std::string GetLevel(const Level& level) {
    return GetString(1800017, level);
}
/// "VIP 5".
template <class Level>
std::string GetVipLevel(const Level& level) {
    return GetString(1811353, level);
}
/// "Opens at level 5".
template <class Level>
std::string GetOpensAtLevel(const Level& level) {
    return GetString(1800044, level);
}
/// "3/5".
template <class Some, class All>
std::string GetSomeOfAll(const Some& some, const All& all) {
    return GetString(1800113, some, all);
}

/// "5", in red when the player hasn't so much, or none is left.
template <class Amount>
std::string GetAmount(const Amount& amount, bool isEnough) {
    return GetString(isEnough ? 1800121 : 1800122, amount);
}

constexpr std::int32_t ready = 1800006;
/// "3 min 20 s" left, in the two largest units; "Ready", or another text, when nothing is left.
std::string GetCountDownTime(std::uint64_t cdSecTime, std::int32_t finishStringID = ready);
std::string GetCountDownTimeMilliseconds(std::uint64_t cdSecTime, std::int32_t finishStringID = ready);

/// "5 min ago", in one unit, rounded up; the text `endStringID` for right now.
std::string GetElapsedTime(std::uint64_t elapsedSeconds, std::int32_t endStringID);
std::string GetElapsedTimeMilliseconds(std::uint64_t elapsedSeconds, std::int32_t endStringID);

/// An amount of money: digits, from a million on in millions or billions.
std::string GetCurrencyString(std::uint32_t money);
/// "3/5", in red while it isn't enough.
std::string GetOwnedOfNeeded(std::int64_t owned, std::int64_t needed);

/// The line that shows the program's version.
std::string GetVersion();

/// Marks a missing text on the screen, and logs it.
std::string LackString();

}  // namespace StringReader
