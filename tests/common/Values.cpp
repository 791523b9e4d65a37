/*
 * Tests the value helpers that need no objects or frames: enumerations, a dictionary with two
 * keys, bits, lists and maps, single-use actions, pairs, singletons, random numbers and point
 * patterns. Each test stands alone and compares results with numbers worked out beforehand. Where
 * a helper reports through the log, a LogLines object catches the lines during the test and puts
 * the former handler back when it goes out of scope.
 */
#include <cmath>

#include <gtest/gtest.h>

#include "common/ActionTool.h"
#include "common/Dictionary.h"
#include "common/ExtensionTools.h"
#include "common/Pair.h"
#include "common/Singleton.h"
#include "common/enums/EnumUtility.h"
#include "common/random/RandomNumberGenerator.h"
#include "common/random/UniformDistribution.h"

namespace Listed {
// The same list is included through two files, so both definitions must name it alike. Repeating
// an identical macro definition is legal.
#define ENUM_LIST "common/TestEnums.inc"
#include "common/enums/EnumTypes.inc"
#define ENUM_LIST "common/TestEnums.inc"
#include "common/enums/EnumValues.inc"
}  // namespace Listed

namespace {

using Listed::eTestBig;
using Listed::eTestCoin;

/// Collects the log's lines for as long as it lives.
struct LogLines {
    std::vector<std::string> lines;
    // Initialised after lines, which the handler writes to. The lambda captures this, so the
    // object must stay where it was made.
    Log::Handler before = Log::SetHandler(
        [this](Log::Level, std::string_view text, const Object*) { lines.emplace_back(text); });
    ~LogLines() { Log::SetHandler(before); }
};

TEST(EnumUtility, KnowsAnEnumerationsValuesAndNames) {
    LogLines log;
    EXPECT_EQ(EnumUtility::ToEnum(6, eTestCoin::None, true), eTestCoin::Gold);
    EXPECT_EQ(EnumUtility::ToEnum(-3, eTestCoin::None, true), eTestCoin::Debt);
    EXPECT_TRUE(EnumUtility::IsDefined<eTestBig>(-1, true));
    EXPECT_TRUE(EnumUtility::Equals(5, eTestCoin::Coin, true));
    EXPECT_FALSE(EnumUtility::Equals(6, eTestCoin::Coin, true));
    EXPECT_FALSE(EnumUtility::Equals(4, eTestCoin::None, false)) << "an unknown number equals no value";
    EXPECT_TRUE(log.lines.empty());
    // 4 is no value of eTestCoin, so the given fallback comes back and, with true, a line is
    // logged.
    EXPECT_EQ(EnumUtility::ToEnum(4, eTestCoin::Coin, true), eTestCoin::Coin);
    EXPECT_EQ(log.lines, std::vector<std::string>{"要求將值轉成例外的列舉值：(eTestCoin) 4"});
    EXPECT_EQ(EnumName(eTestCoin::Gold), "Gold");
    // A number without a name is written as its digits.
    EXPECT_EQ(TextOf(static_cast<eTestCoin>(9)), "9");
}

TEST(Dictionary, HoldsValuesByTwoKeys) {
    struct Thing {};
    Dictionary<eTestCoin, int, std::string> map;
    EXPECT_EQ(map.Count(), 0);
    EXPECT_FALSE(map.Remove(eTestCoin::Coin));
    EXPECT_EQ(map.Get(eTestCoin::Coin, 1, "none"), "none");

    LogLines log;
    map.Add(eTestCoin::Coin, 1, "one", true);
    map.Add(eTestCoin::Coin, 1, "two", true);
    // Replaces the value as well, but false keeps it quiet: the log holds one line, for two, and
    // none for the first Add.
    map.Add(eTestCoin::Coin, 1, "three", false);
    EXPECT_EQ(log.lines, std::vector<std::string>{"[War] 重複設定值，將取代：[Coin][1] = two"});
    EXPECT_EQ(*map.TryGet(eTestCoin::Coin, 1), "three");
    EXPECT_EQ(TextOf(Thing()), "Thing") << "values without a text can be logged as well";

    map.Add(eTestCoin::Gold, 1, "gold", true);
    int calls = 0;
    // The comma expression counts the call and returns false, which stops the loop after the first
    // of two entries.
    map.Loop([&](eTestCoin, int, const std::string&) { return ++calls, false; });
    EXPECT_EQ(calls, 1);

    EXPECT_TRUE(map.Remove(eTestCoin::Coin, 1, false));
    EXPECT_TRUE(map.ContainsKey(eTestCoin::Coin)) << "its inner map stays, empty";
    EXPECT_TRUE(map.Remove(eTestCoin::Gold, 1, true));
    EXPECT_FALSE(map.ContainsKey(eTestCoin::Gold));
    // Counts first keys, not values: Coin is still there with its empty inner map, while Gold went
    // with its last value.
    EXPECT_EQ(map.Count(), 1);
}

TEST(ExtensionTools, ReadAndSetBits) {
    using namespace ExtensionTools;
    EXPECT_EQ(SetStatusByBit(std::int32_t(0), 31, true), INT32_MIN);
    // The bit number wraps at 32, so 33 means bit 1: 3 without bit 1 is 1.
    EXPECT_EQ(SetStatusByBit(std::uint32_t(3), 33, false), 1u);
    // Does not wrap at 16: bit 16 falls outside the narrow type and the value stays 5.
    EXPECT_EQ(SetStatusByBit(std::int16_t(5), 16, true), 5);
    EXPECT_EQ(SetStatusByBit(std::int16_t(0), 15, true), INT16_MIN);
    EXPECT_TRUE(CheckStatusByBit(std::int16_t(-1), 15));
    // Widened to int, -1 has bit 16 set too, so the check must respect the width of the original
    // type.
    EXPECT_FALSE(CheckStatusByBit(std::int16_t(-1), 16));

    BitArray bits;
    InitialStatusByBit(bits, 33);
    // 33 bits need two words of 32. The assertion ends the test if they are missing, since the
    // next steps rely on them.
    ASSERT_EQ(bits.size(), 2u);
    SetStatusByBit(bits, 32, true);
    // Two words hold bits 0 to 63; numbers outside, such as 64 and -1, are ignored and do not grow
    // the array.
    SetStatusByBit(bits, 64, true);
    SetStatusByBit(bits, -1, true);
    // Initialising again, with 40 bits or none, keeps both the two words and the bit already set.
    InitialStatusByBit(bits, 40);
    InitialStatusByBit(bits, 0);
    EXPECT_EQ(bits, (BitArray{0, 1}));
    EXPECT_TRUE(CheckStatusByBit(bits, 32));
    EXPECT_FALSE(CheckStatusByBit(bits, 64));
}

TEST(ExtensionTools, LookThroughListsAndMaps) {
    using namespace ExtensionTools;
    const std::map<int, std::string> map{{1, "a"}, {2, "b"}};
    EXPECT_EQ(GetValueByKey(map, 2), "b");
    EXPECT_EQ(GetValueByKey(map, 3), "");
    EXPECT_EQ(GetValueByKey(map, 3, "c"), "c");
    EXPECT_EQ(GetValueByCallback(map, [](const auto& entry) { return entry.first > 1; }), "b");
    std::vector<int> list{4, 5};
    AddData(list, 6);
    EXPECT_EQ(GetDataByCallback(list, [](int, int index) { return index == 2; }), 6);
    // Nothing matches, so the type's default value is returned; 0 does not prove that an item was
    // found.
    EXPECT_EQ(GetDataByCallback(list, [](int item, int) { return item > 6; }), 0);
    int sum = 0;
    ForEach(list, [&](int item, int index) { sum += item * index; });
    ForEach(map, [&](const auto& entry) { sum += entry.first; });
    // The list gives 4 x 0 + 5 x 1 + 6 x 2 = 17 and the map's keys add 1 + 2.
    EXPECT_EQ(sum, 20);
    EXPECT_EQ(HexToColor(0xFF0000FF), (Color{1, 0, 0, 1}));
    EXPECT_EQ(HexToColor(0), (Color{0, 0, 0, 0}));
    // The share is not clamped to 1: 1 + (3 - 1) x 2 = 5.
    EXPECT_EQ(Lerp(1.0f, 3.0f, 2.0f), 5);
}

TEST(ActionTool, CallsAnActionOnce) {
    int calls = 0;
    std::function<void(int)> action;
    // The function is still empty, and calling it directly would throw.
    ActionTool::DoOnce(action, 1);
    action = [&](int value) {
        calls += value;
        // Assigned while the old action runs. Clearing the variable after the call would lose this
        // one, and calling it at once would add 100.
        action = [&](int) { calls += 100; };
    };
    ActionTool::DoOnce(action, 2);
    EXPECT_EQ(calls, 2);
    EXPECT_TRUE(action) << "a new action that came in meanwhile stays";
}

TEST(CPair, IsMadeOnceAndRefilled) {
    std::optional<CPair<int, std::string>> holder;
    CPair<int, std::string>::Set(holder, 1, "a");
    const auto* first = &*holder;
    CPair<int, std::string>::Set(holder, 2, "b");
    // The pair is refilled where it is, so a pointer taken earlier sees the new values.
    EXPECT_EQ(&*holder, first);
    EXPECT_EQ(holder->v1, 2);
    EXPECT_EQ(holder->v2, "b");
}

struct Service : Singleton<Service> {
    void Init() override {
        ++inits;
        // Asks for the instance from inside its own initialisation; this must return the same
        // object and not run Init again.
        inside = &Instance();
    }
    int inits = 0;
    Service* inside = nullptr;
};

TEST(Singleton, IsThereWhileItIsBeingInitialised) {
    Service& service = Service::Instance();
    EXPECT_EQ(&Service::Instance(), &service);
    EXPECT_EQ(service.inside, &service);
    EXPECT_EQ(service.inits, 1);
}

TEST(RandomNumberGenerator, GivesTheSameNumbersAndTakesThemBack) {
    RandomNumberGenerator random(0);
    // Pins the sequence for seed 0: a change to the generator that alters its numbers fails here.
    EXPECT_EQ(random.Next(), 1013904223);
    // Matches the first number above modulo 10: 1013904223 leaves 3.
    EXPECT_EQ(RandomNumberGenerator(0).Next(10), 3);
    EXPECT_LE(std::abs(RandomNumberGenerator(INT64_MAX).Next()), 4294967295) << "any seed will do";
    const double value = random.NextValue();
    EXPECT_TRUE(value >= 0 && value < 1);
    random.Next();
    // Goes back to before the last NextValue, which also undoes the Next drawn since.
    random.RevertValue();
    EXPECT_EQ(random.NextValue(), value);
}

TEST(UniformDistribution, SpreadsPointsOverTheSquare) {
    using namespace UniformDistribution;
    // x is i / 4 and y mirrors the bits of i behind the binary point: 1 is 01, giving 0.10 or 0.5;
    // 3 gives 0.11 or 0.75.
    EXPECT_EQ(Hammersley(4), (std::vector<Vector2>{{0, 0}, {0.25f, 0.5f}, {0.5f, 0.25f}, {0.75f, 0.75f}}));
    EXPECT_TRUE(Hammersley(0).empty());
    EXPECT_TRUE(Sunflower(0, 1).empty());
    EXPECT_EQ(Radius(9, 10, 2), 1);
    for (const float alpha : {0.0f, 2.0f}) {
        const auto points = Sunflower(50, alpha);
        float farthest = 0;
        for (const Vector2& point : points)
            farthest = std::max(farthest, std::hypot(point.x - 0.5f, point.y - 0.5f));
        // The points fill a circle of radius 0.5 around the square's centre: with either alpha the
        // farthest one lies on the rim, and so does the last.
        EXPECT_NEAR(farthest, 0.5f, 1e-5f);
        EXPECT_NEAR(std::hypot(points.back().x - 0.5f, points.back().y - 0.5f), 0.5f, 1e-5f);
    }
}

}  // namespace
