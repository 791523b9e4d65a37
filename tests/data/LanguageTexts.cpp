/*
 * Checks how numbered texts are looked up, how times and amounts become short strings, and how
 * placeholders in a pattern are filled. The fixture hands over loaded tables and an empty log, so
 * whatever the log holds later was caused by the test itself. Words such as "Spring" come from the
 * game's language table, so a change to those texts can break a test with no change in code.
 */
#include <gmock/gmock.h>

#include "common/StringHelper.h"
#include "data/LoadedTables.h"
#include "data/StringReader.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class LanguageTexts : public LoadedTables {};

TEST_F(LanguageTexts, AreReadByShortAndFullIds) {
    EXPECT_EQ(StringReader::GetString(1800306), "Spring");
    EXPECT_EQ(StringReader::GetString(800306), "Spring");
    // Id 0 gives its digits and leaves the log empty. The missing id 4 gives its digits too, but
    // logs the full id: 1 * 1000000 + 4 = 1000004.
    EXPECT_EQ(StringReader::GetString(0), "0");
    EXPECT_THAT(log, IsEmpty());
    EXPECT_EQ(StringReader::GetString(4), "4");
    EXPECT_THAT(log, ElementsAre("[企劃]No Table Data : Languange (1000004)"));
}

TEST_F(LanguageTexts, WriteTimesAndAmounts) {
    constexpr std::int32_t end = 1800006;
    // Countdowns drop the small rest: 3659 s is 1 h 0 min 59 s and gives "1 h". Elapsed times
    // round up, so 61 s is "2 min ago", while 3540 s, exactly 59 minutes, already counts as an
    // hour.
    const std::pair<std::string, std::string> cases[] = {
        {StringReader::GetCountDownTime(0, end), "Ready"},
        {StringReader::GetCountDownTime(59, end), "59 s"},
        {StringReader::GetCountDownTime(60, end), "1 min 0 s"},
        {StringReader::GetCountDownTime(3659, end), "1 h"},
        {StringReader::GetCountDownTime(3660, end), "1 h 1 min"},
        {StringReader::GetCountDownTime(86399, end), "23 h 59 min"},
        {StringReader::GetCountDownTime(89999, end), "1 day"},
        {StringReader::GetCountDownTime(90000, end), "1 d 1 h"},
        {StringReader::GetCountDownTimeMilliseconds(1001, end), "2 s"},
        {StringReader::GetElapsedTime(61, end), "2 min ago"},
        {StringReader::GetElapsedTime(3539, end), "59 min ago"},
        {StringReader::GetElapsedTime(3540, end), "1 h ago"},
        {StringReader::GetElapsedTime(82800, end), "23 h ago"},
        {StringReader::GetElapsedTime(82801, end), "1 d ago"},
        {StringReader::GetElapsedTime(2591999, end), "30 d ago"},
        {StringReader::GetElapsedTime(2592000, end), "Long ago"},
        {StringReader::GetCurrencyString(999999), "999999"},
        {StringReader::GetCurrencyString(1000000), "1.00 M"},
        {StringReader::GetCurrencyString(999999999), "1000.00 M"},
        {StringReader::GetCurrencyString(4294967295), "4.29 B"},
        {StringReader::GetOwnedOfNeeded(2500000, 1000), "2.50 M/1000"},
    };
    for (const auto& [written, expected] : cases)
        EXPECT_EQ(written, expected);
}

TEST_F(LanguageTexts, TakeValuesWhereTheySaySo) {
    EXPECT_EQ(StringReader::GetString(1800113, 3, "4"), "3/4");
    using StringHelper::Format;
    // Doubled braces stand for a single one, so {{{0}}} is a brace, the value 5 and a brace.
    EXPECT_EQ(Format("{1} of {0}, {{{0}}}", 5, "three"), "three of 5, {5}");
    EXPECT_EQ(Format("[{0,4}|{0,-4}|{1:0.00}|{2:#,##0}|{3:000}]", 7, 2.5, 1234567u, 4),
              "[   7|7   |2.50|1,234,567|004]");
    EXPECT_EQ(Format("{0} {1} {2}", 1.1f, 1.1, 25'000'000.0f), "1.1 1.1 25000000");
    EXPECT_EQ(Format("plain", 1), "plain");
    EXPECT_THAT(log, IsEmpty());
    // Each pattern gives an empty text and one log entry, hence the five below; "{1}" fails
    // because the only argument has index 0.
    for (const char* broken : {"{1}", "{x}", "{0", "a } b", "{0:wide}"})
        EXPECT_EQ(Format(broken, 1), "");
    EXPECT_EQ(log.size(), 5u);
    EXPECT_EQ(log[0], "Format error : {1}");
}

}  // namespace
