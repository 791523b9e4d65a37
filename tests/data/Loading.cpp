/*
 * Loads small tables written by the tests and checks what survives missing files, faulty cells and
 * language switches. A test writes an index and its table files, calls Load or SwitchTo, which
 * also run the frames needed, and then reads rows, texts and the collected errors. The manager is
 * a single shared object, so the fixture replaces it at the start and destroys it at the end; no
 * table of one test reaches the next.
 */
#include <gmock/gmock.h>

#include "common/StringHelper.h"
#include "data/LangList.h"
#include "data/LoadedTables.h"
#include "data/StringReader.h"
#include "data/rows/ItemsRows.h"
#include "data/rows/SystemRows.h"
#include "engine/assets/Content.h"
#include "engine/system/Settings.h"
#include "native/Read.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// Loads tables of the test's own. The game's own come back with the next test that wants them.
class TableLoading : public Content {
protected:
    TableLoading() {
        LoadedTables::StartLibrary();
        Restart();
        Settings::SetInt("lang", 40);
    }
    ~TableLoading() override {
        // With the manager gone nothing counts as loaded, which makes the next fixture that wants
        // the game's tables load them again.
        GameDataManager::_instance()->Destroy();
        RunFrame();
        Settings::Delete("lang");
    }

    void Restart() {
        GameDataManager::_instance()->Destroy();
        // The destroyed manager needs this frame to go away; StartLibrary adds a new one only if
        // _instance() is null.
        RunFrame();
        LoadedTables::StartLibrary();
        errors.clear();
    }
    void Load() {
        GameDataManager::LoadData({&owner, [this] { ++failures; }});
        GameDataManager::LoadData({&owner, [this] { ++failures; }});  // one is under way
        LoadedTables::RunFrames();
    }
    // Until the frames have run the switch is pending: a second one is refused and the tables
    // count as not loaded.
    static void SwitchTo(LangList language) {
        EXPECT_TRUE(GameDataManager::SwitchLang(language));
        EXPECT_FALSE(GameDataManager::SwitchLang(language)) << "one switch at a time";
        EXPECT_FALSE(GameDataManager::IsLoaded());
        LoadedTables::RunFrames();
    }

    Tracked owner;
    // Load asks twice, so a value of 1 after a failure shows that the second request was not taken
    // on beside the first.
    int failures = 0;
};

TEST_F(TableLoading, MayBeTriedAgainAndGoesOnWithoutABrokenTable) {
    Load();
    EXPECT_EQ(failures, 1);
    EXPECT_FALSE(GameDataManager::IsLoaded());
    // Without loaded tables there is nothing to switch, so the call is refused.
    EXPECT_FALSE(GameDataManager::SwitchLang(LangList::Eng));
    EXPECT_THAT(TakeErrors(),
                ElementsAre("asset 'Table/TableIndexList': there is no such file",
                            "Load Table Failed : Table/TableIndexList", "Load TableIndex Failed !"));

    // Table 1 takes its texts from LanguageChs.csv whatever names the index gives it. QuestSeason
    // has 0 under Output and is passed over without an error, while DropList is tried and has no
    // file.
    Write("Table/TableIndexList.csv",
          "Pkey,Tablename,Sheetname,Client,Output\n"
          "1,Any,thing,1,1\n16,Item,Price,1,1\n17,Quest,Season,1,0\n18,Drop,List,1,1\n");
    Write("Table/LanguageChs.csv", "Pkey,Content\n5,你好\n");
    Write("Table/ItemPrice.csv", "Pkey,ItemCoinSellPrice\n1,3\n");
    int loaded = 0;
    GameDataManager::TablesLoaded().Add({&owner, [&] { ++loaded; }});
    Load();
    // Still the one failure from the first attempt: a single missing table is logged but doesn't
    // make the whole load fail.
    EXPECT_EQ(failures, 1);
    EXPECT_EQ(loaded, 1);
    EXPECT_TRUE(GameDataManager::IsLoaded());
    EXPECT_EQ(GameDataManager::GetData<ItemPrice>(1, Key::Row)->ItemCoinSellPrice, 3);
    EXPECT_EQ(StringReader::GetString(5), "你好");
    EXPECT_FALSE(GameDataManager::ContainTable("QuestSeason"));
    EXPECT_THAT(TakeErrors(), ElementsAre("asset 'Table/DropList': there is no such file",
                                          "Load Table Failed : Table/DropList"));
}

/// Only this test's index names it.
struct LateList {
    std::int32_t Pkey;
};

TEST_F(TableLoading, ATypeUsedTooEarlyFindsItsTableLater) {
    // Before the index is read no table number is known and the id stays as it is. The miss must
    // not be remembered: later the same call gives 900 * 1000000 + 5.
    EXPECT_EQ(TableTool<LateList>::MakeFullID(5), 5);
    Write("Table/TableIndexList.csv", "Pkey,Tablename,Sheetname,Client,Output\n900,Late,List,1,1\n");
    Load();
    EXPECT_EQ(TableTool<LateList>::MakeFullID(5), 900000005);
    TakeErrors();  // there is no such file
}

// No table will ever report that it has finished, and still the load has to come to its end.
TEST_F(TableLoading, EndsForAnIndexWithoutTables) {
    Write("Table/TableIndexList.csv", "Pkey,Tablename,Sheetname,Client,Output\n");
    Load();
    EXPECT_TRUE(GameDataManager::IsLoaded());
    EXPECT_THAT(errors, IsEmpty());
}

TEST_F(TableLoading, NamesTheCellsThatAreWrongAndKeepsTheRest) {
    // Begins with a byte order mark and has Windows line ends; neither may become part of a column
    // name or a cell.
    Write("Table/TableIndexList.csv",
          "\xef\xbb\xbf"
          "Pkey,Tablename,Sheetname,Client,Output\r\n2,Table,ExamList,1,1\r\n");
    Write("Table/TableExamList.csv",
          "# one of each kind\n"
          "TextValue,Pkey,IntValue,IntArray,RealValue,RealArray,TextArray,Colour\n"
          "\"a \"\"b\"\",\nc\",1,-7,1;2;3,0.5,1.5;2,x;y z,red\n"
          ",,,,,,\n"
          "plain,2\n"
          "a,3,7x\n"
          "b,4,,1;;x\n"
          "c,1\n"
          "d,1000000\n"
          "e,5,2000009\n"
          "f,6,0,0,0,0,0,0,0\n"
          "g,7\n"
          "no key,,5\n"
          "\"# as a spreadsheet, saves it\",,,,\n"
          "\"h,8");
    Load();
    std::vector<TableExamList> rows;
    GameDataManager::LoopTable<TableExamList>([&](const TableExamList& row) { rows.push_back(row); });
    ASSERT_EQ(rows.size(), 4u);
    EXPECT_EQ(rows[0].Pkey, 2000001);
    // Inside quotes a doubled quote means one, and commas and line breaks belong to the text.
    EXPECT_EQ(rows[0].TextValue._String(), "a \"b\",\nc");
    EXPECT_EQ(rows[0].IntValue, -7);
    EXPECT_THAT(*rows[0].IntArray.GetArray<std::int32_t>(), ElementsAre(1, 2, 3));
    EXPECT_EQ(rows[0].RealValue, 0.5f);
    EXPECT_THAT(*rows[0].RealArray.GetArray<float>(), ElementsAre(1.5f, 2.0f));
    EXPECT_EQ(rows[0].TextArray.GetArray<NString>()->at(1)._String(), "y z");
    EXPECT_EQ(rows[1].TextValue._String(), "plain");
    // The row ends after its key, and the array that got no cell is null, not empty.
    EXPECT_FALSE(rows[1].IntArray.GetArray<std::int32_t>());
    EXPECT_EQ(rows[3].Pkey, 2000007);

    // The reference to 2000009 comes last and is named by row, not by line: the row it points to
    // could still follow further down, so it can be judged only when the table is complete.
    EXPECT_THAT(
        errors,
        ElementsAre("[NativeDebug]table TableExamList, line 2, column Colour: there is no such column",
                    "[NativeDebug]table TableExamList, line 7, column IntValue: '7x' is no whole number",
                    "[NativeDebug]table TableExamList, line 8, column IntArray: 'x' is no whole number",
                    "[NativeDebug]table TableExamList, line 9, column Pkey: 1 is there already",
                    "[NativeDebug]table TableExamList, line 10, column Pkey: a row id has at most six digits",
                    "[NativeDebug]table TableExamList, line 12: there are more cells than columns",
                    "[NativeDebug]table TableExamList, line 14, column Pkey: the row has no key",
                    "[NativeDebug]table TableExamList, line 16: a quote isn't closed",
                    "[NativeDebug]table TableExamList, row 2000005, column IntValue: 2000009 names no row"));
}

TEST_F(TableLoading, SwitchesTheLanguageWhileTheOldTextsStay) {
    Write("Table/TableIndexList.csv", "Pkey,Tablename,Sheetname,Client,Output\n1,,,1,1\n");
    Write("Table/LanguageChs.csv", "Pkey,Content\n5,一段很长很长的文字\n");
    Write("Table/LanguageEng.csv", "Pkey,Content\n5,Hello\n");
    Load();
    const auto old = GameDataManager::GetData<Languange>(5, Key::Row);
    int told = 0;
    GameDataManager::TextsChanged().Add({&owner, [&] { ++told; }});
    SwitchTo(LangList::Eng);
    EXPECT_EQ(StringReader::GetString(5), "Hello");
    // A row fetched before the switch still reads its old text. That text is longer than the new
    // one, so writing over it would show here.
    EXPECT_EQ(old->Content._String(), "一段很长很长的文字");
    EXPECT_EQ(told, 1);

    // There is no file for this language: the switch ends, the former texts stay in use, and the
    // listeners of TextsChanged are not called.
    SwitchTo(LangList::Cht);
    EXPECT_TRUE(GameDataManager::IsLoaded());
    EXPECT_EQ(StringReader::GetString(5), "Hello");
    EXPECT_EQ(told, 1);
}

TEST_F(TableLoading, WithoutTheChosenTextsTheUsualOnesAreRead) {
    Write("Table/TableIndexList.csv", "Pkey,Tablename,Sheetname,Client,Output\n1,,,1,1\n");
    Write("Table/LanguageDefault.csv", "Pkey,Content\n5,Hello\n");
    Load();
    EXPECT_EQ(StringReader::GetString(5), "Hello");
    // The file exists this time but holds no table, and the usual texts must still be found.
    Write("Table/LanguageChs.csv", "<html>");
    SwitchTo(LangList::Chs);
    EXPECT_EQ(StringReader::GetString(5), "Hello");
    TakeErrors();
}

}  // namespace
