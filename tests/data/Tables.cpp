/*
 * Checks the game's own tables through the calls that fetch, walk and search rows, both with row
 * types known to the compiler and with types found by name. A full key is the table number times
 * 1000000 plus the row id, and many expectations turn on which form of key a call accepts. The log
 * matters as much as the result: some misses must be reported and others must pass in silence.
 */
#include <gmock/gmock.h>

#include "data/AnyRow.h"
#include "data/LoadedTables.h"
#include "data/rows/ItemsRows.h"
#include "data/rows/ProductionRows.h"
#include "data/rows/SystemRows.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

class Tables : public LoadedTables {};

// Stands for a row type that no table in the index belongs to.
struct NotInTheIndex {
    static constexpr bool copiedWhole = true;
    std::int32_t Pkey;
    std::int32_t more[80];
};

TEST_F(Tables, HaveNoFaults) {
    // Anew, to hear what the library says of them.
    GameDataManager::_instance()->Destroy();
    // The old manager is gone only after a frame, and StartLibrary adds no new one before that.
    Frame::Run(0.1, false);
    StartLibrary();
    // Throws away what the restart has logged; the exact list below then leaves no room for a
    // single complaint about a table.
    TakeLog();
    GameDataManager::LoadData(nullptr);
    RunFrames();
    EXPECT_TRUE(GameDataManager::IsLoaded());
    EXPECT_THAT(TakeLog(),
                ElementsAre("Load TableIndex Start", "Load TableIndex Finish !", "Load All Table Finish !"));
}

TEST_F(Tables, GiveRowsByKey) {
    const auto coins = GameDataManager::GetData<Itemlist>(15000051, Key::Full);
    ASSERT_TRUE(coins);
    EXPECT_EQ(coins->Pkey, 15000051);
    EXPECT_EQ(coins->ItemIcon._String(), "Icon/coin");
    const auto wheat = GameDataManager::TryGetData<Itemlist>(2001);
    const auto same = GameDataManager::TryGetData<Itemlist>(15002001);
    ASSERT_TRUE(wheat && same);
    EXPECT_EQ(wheat->ItemName, same->ItemName);
    EXPECT_EQ(coins->ItemName, 1700051) << "rows are values";
    // With Key::Row only the last six digits count: 3002001 is cut to 2001, and table 15 of
    // Itemlist makes it 15002001.
    EXPECT_EQ(GameDataManager::GetData<Itemlist>(3002001, Key::Row)->Pkey, 15002001);
    // Rows of the index have bare table numbers as their full keys; 15 is the number that Itemlist
    // keys start with.
    EXPECT_EQ(GameDataManager::GetData<TableIndexList>(15, Key::Full)->Tablename._String(), "Item");
    EXPECT_THAT(log, IsEmpty());
}

TEST_F(Tables, SayWhichRowIsMissing) {
    // Key 0 names no row and is never reported, unlike the missing row 9 further down.
    EXPECT_FALSE(GameDataManager::GetData<Itemlist>(0, Key::Row));
    EXPECT_FALSE(GameDataManager::GetData<Itemlist>(9, Key::Row, false));
    EXPECT_THAT(TakeLog(), IsEmpty());

    EXPECT_FALSE(GameDataManager::GetData<Itemlist>(9, Key::Row));
    EXPECT_FALSE(GameDataManager::GetDataEX<Itemlist>(15000009, Key::Full));
    // The last argument silences a missing row, as two calls earlier, but not a key that belongs
    // to another table.
    EXPECT_FALSE(GameDataManager::GetData<Itemlist>(16000001, Key::Full, false));
    EXPECT_FALSE(GameDataManager::GetData<Itemlist>(51, Key::Full));
    EXPECT_THAT(
        TakeLog(),
        ElementsAre("企劃資料表找不到資料 : Itemlist (15000009)", "[企劃]No Table Data : Itemlist (15000009)",
                    "Pkey(16000001) is not type Itemlist", "Pkey(51) is not type Itemlist"));

    // These would name rows of other tables.
    EXPECT_FALSE(GameDataManager::TryGetData<ItemPrice>(-999949));
    // Without a table number the key stays 15, which is a row of the index itself.
    EXPECT_FALSE(GameDataManager::GetData<NotInTheIndex>(15, Key::Row));
    EXPECT_FALSE(GameDataManager::GetData<Languange>(15000051, Key::Full));
    EXPECT_THAT(TakeLog(), ElementsAre("企劃資料表找不到資料 : ItemPrice (15000051)",
                                       "企劃資料表找不到資料 : NotInTheIndex (15)",
                                       "企劃資料表找不到資料 : Languange (15000051)"));
}

TEST_F(Tables, AreWalkedInTheOrderOfTheirFiles) {
    std::vector<std::int32_t> seen, inner;
    GameDataManager::LoopTable<WeatherAbout>([&](WeatherAbout& row) {
        seen.push_back(row.Pkey);
        // Changes only the row handed to this callback: the inner walk still reads 1750001 for the
        // first row.
        row.WeatherName = 0;
        // Returning true ends the walk, after the row that matched. The four inner walks see 1, 2,
        // 3 and 4 rows, ten names in all.
        GameDataManager::LoopTable_Break<WeatherAbout>([&](const WeatherAbout& other) {
            inner.push_back(other.WeatherName);
            return other.Pkey == row.Pkey;
        });
    });
    EXPECT_THAT(seen, ElementsAre(9000001, 9000002, 9000003, 9000004));
    EXPECT_THAT(inner, ElementsAre(1750001, 1750001, 1750002, 1750001, 1750002, 1750003, 1750001, 1750002,
                                   1750003, 1750004));
    GameDataManager::LoopTable<Languange>(
        [&](const Languange&) { FAIL() << "the store knows it by another name"; });
    EXPECT_EQ(GameDataManager::GetTableSize<WeatherAbout>(), 4);
    EXPECT_EQ(GameDataManager::GetTableSize<FertilizerList>(), 0);
    EXPECT_EQ(GameDataManager::GetTableSize<NotInTheIndex>(), 0) << "the index has no such table";
}

TEST_F(Tables, AreSearchedFromTheFirstRowOn) {
    const auto after = [](std::int32_t pkey) {
        return GameDataManager::FirstRow<WeatherAbout>([=](const auto& row) { return row.Pkey > pkey; });
    };
    ASSERT_TRUE(after(9000001));
    // Rows 9000003 and 9000004 match as well; the first match in file order is the one returned.
    EXPECT_EQ(after(9000001)->Pkey, 9000002);
    EXPECT_FALSE(after(9000004));
}

TEST_F(Tables, AreReadByTypesThatOnlyTheRunningProgramKnows) {
    const tables::RowType& weather = *tables::FindRowType("WeatherAbout");
    std::vector<std::int32_t> names;
    tables::LoopTable(weather, [&](tables::AnyRow& row) {
        // Find gives an untyped pointer, so the cast has to name the field's real type.
        names.push_back(*static_cast<const std::int32_t*>(row.Find("WeatherName")));
        // Rows of a table may be fetched while that same table is being walked.
        EXPECT_TRUE(tables::GetData(weather, *static_cast<const std::int32_t*>(row.Find("Pkey"))));
    });
    EXPECT_THAT(names, ElementsAre(1750001, 1750002, 1750003, 1750004));
    const auto coins = tables::GetData(*tables::FindRowType("Itemlist"), 15000051);
    ASSERT_TRUE(coins);
    EXPECT_EQ(static_cast<const NString*>(coins->Find("ItemIcon"))->_String(), "Icon/coin");
    // A field name that the row type doesn't have gives null.
    EXPECT_FALSE(coins->Find("WeatherName"));
    EXPECT_FALSE(tables::GetData(weather, 15000051)) << "a row of another table";
    EXPECT_FALSE(tables::GetData(weather, 9000099));
    EXPECT_THAT(log, IsEmpty());
}

TEST_F(Tables, HoldTheGameVariables) {
    // The second argument is what a missing row gives, as 2000999 shows without a log entry. Ids
    // 80 and 2000080 mean the same row of table 2.
    EXPECT_EQ(GameDataManager::GetVariableInteger(80, 7), 500);
    EXPECT_EQ(GameDataManager::GetVariableInteger(2000080, 7), 500);
    EXPECT_EQ(GameDataManager::GetVariableInteger(2000999, 7), 7);
    // Unlike the single integers, a missing array is logged, with its full key in table 4.
    EXPECT_FALSE(GameDataManager::GetVariableIntegerArray(999));
    EXPECT_THAT(log, ElementsAre("[企劃]No Table Data : VariableIntegerintArray (4000999)"));
}

TEST_F(Tables, AreTestedByFullKeysOnly) {
    EXPECT_TRUE(GameDataManager::ContainData(15000051));
    EXPECT_FALSE(GameDataManager::ContainData(15000009));
    EXPECT_FALSE(GameDataManager::ContainData(0));
    EXPECT_THAT(log, IsEmpty());
    // The largest number without a table part: six digits can't be a full key, so the call
    // complains. Key 0 was turned down in silence.
    EXPECT_FALSE(GameDataManager::ContainData(999999));
    EXPECT_THAT(log, ElementsAre("需要全碼！999999"));
    // A negative key of few digits keeps its value and its sign.
    EXPECT_EQ(GameDataManager::HalfKey(-5), -5);
    EXPECT_TRUE(GameDataManager::ContainTable("Itemlist"));
    EXPECT_FALSE(GameDataManager::ContainTable("LanguageEng"));
}

}  // namespace
