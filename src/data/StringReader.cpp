/*
 * Looks up texts by id in the language table and fills times, amounts and the version into them.
 * The time functions choose a text by the size of the value and pass it whole units; their
 * millisecond forms first round up to seconds and then do the same. A text that isn't found
 * appears as the digits of its id.
 */
#include "data/StringReader.h"

#include <fmt/core.h>

#include "common/AutoBuildVersion.h"
#include "data/GameDataManager.h"
#include "data/rows/SystemRows.h"
#include "engine/core/Log.h"
#include "engine/system/Device.h"

namespace StringReader {
namespace {

constexpr std::uint64_t minute = 60, hour = 60 * minute, day = 24 * hour;

// 60 and 61 seconds give 1 and 2 minutes. Adding the remainder's part after the division can't
// overflow, as adding to the amount first could.
std::uint64_t RoundUp(std::uint64_t amount, std::uint64_t unit) {
    return amount / unit + (amount % unit != 0);
}

}  // namespace

std::string GetString(std::int32_t textId) {
    const auto row = GameDataManager::GetDataEX<Languange>(textId, Key::Row);
    return row ? row->Content._String() : std::to_string(textId);
}

std::string GetCountDownTime(std::uint64_t s, std::int32_t finishStringID) {
    if (s == 0) return GetString(finishStringID);
    if (s < minute) return GetString(1800000, s);
    if (s < hour) return GetString(1800001, s / minute, s % minute);
    // From 3600 to 3659 seconds the minutes would be 0, so a text with the hour alone is used. The
    // first hour after a full day is treated likewise.
    if (s < hour + minute) return GetString(1800002, 1);
    // 7325 seconds give 2 hours and 2 minutes; the remaining 5 seconds are dropped.
    if (s < day) return GetString(1800003, s / hour, s % hour / minute);
    if (s < day + hour) return GetString(1800004, 1);
    return GetString(1800005, s / day, s % day / hour);
}

std::string GetCountDownTimeMilliseconds(std::uint64_t cdSecTime, std::int32_t finishStringID) {
    // Rounded up, so that the last millisecond still shows as 1 second and the finish text comes
    // only at 0.
    return GetCountDownTime(RoundUp(cdSecTime, 1000), finishStringID);
}

std::string GetElapsedTime(std::uint64_t s, std::int32_t endStringID) {
    if (s == 0) return GetString(endStringID);
    // The limits lie one unit early because of the rounding: 3539 seconds still give 59 minutes,
    // and 3540 already give 1 hour instead of 60 minutes. In the same way hours end at 23.
    if (s < 59 * minute) return GetString(1880004, RoundUp(s, minute));
    if (s <= 23 * hour) return GetString(1880005, RoundUp(s, hour));
    if (s < 30 * day) return GetString(1880006, RoundUp(s, day));
    return GetString(1880007);
}

std::string GetElapsedTimeMilliseconds(std::uint64_t elapsedSeconds, std::int32_t endStringID) {
    return GetElapsedTime(RoundUp(elapsedSeconds, 1000), endStringID);
}

std::string GetCurrencyString(std::uint32_t money) {
    constexpr std::uint64_t million = 1'000'000, billion = 1'000'000'000;
    if (money < million) return std::to_string(money);
    const std::uint64_t unit = money < billion ? million : billion;
    // Rounds to the nearest hundredth of the unit: 1,234,567 gives 123, shown as 1.23. The product
    // needs 64 bits, since a large amount times 100 doesn't fit in 32.
    const std::uint64_t hundredths = (std::uint64_t{money} * 100 + unit / 2) / unit;
    return GetString(unit == million ? 1800015 : 1800016,
                     fmt::format("{}.{:02}", hundredths / 100, hundredths % 100));
}

std::string GetOwnedOfNeeded(std::int64_t owned, std::int64_t needed) {
    return GetString(owned < needed ? 1800116 : 1800113, GetCurrencyString(static_cast<std::uint32_t>(owned)),
                     GetCurrencyString(static_cast<std::uint32_t>(needed)));
}

std::string GetVersion() {
    return GetString(1900096, fmt::format("{}.{}", Device::AppVersion(), AutoBuildVersion::_VersionBuildNum));
}

std::string LackString() {
    Log::Error("出現缺字標示！");
    return "<color=red>[缺]</color>";
}

}  // namespace StringReader
