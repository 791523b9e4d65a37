/*
 * Checks how resources and rewards are made, named, counted and added up, against a small set of
 * tables. The fixture swaps PlayerHas for a lookup in a static map, so a test fills the map first
 * and then asks ResData or Reward for a count. Lists become short texts such as "Wheat x2" and are
 * compared whole, which checks their order too. Many tests also compare the log, since a failed
 * lookup shows there as well as in an empty or zero answer. TakeLog empties it between two steps.
 */
#include <map>

#include <gmock/gmock.h>

#include "data/OwnTables.h"
#include "data/resources/BuffMaps.h"
#include "data/resources/PlayerHas.h"
#include "data/resources/ResData.h"
#include "data/resources/RowGroups.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/ItemsRows.h"

namespace {

using Protocol::eCurrencyType;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr std::int32_t wheat = 15002001;
constexpr std::int32_t giftBox = 15005002;
constexpr std::int32_t plough = 26000001;

/// Items and rewards, for a player who has what a test says.
class Resources : public OwnTables {
protected:
    // The lambda captures nothing, so it can reach only a static map. A pair that the test hasn't
    // set reads as 0, because operator[] adds it.
    Resources() {
        PlayerHas = [](Owned what, std::int32_t key) { return has[{what, key}]; };
    }
    // The map is static and outlives the fixture; without the clear, the next test would start
    // with these counts.
    ~Resources() override {
        has.clear();
        PlayerHas = _before;
    }

    static inline std::map<std::pair<Owned, std::int32_t>, std::uint32_t> has;

private:
    // Member initialisers run before the constructor's body, so this holds the function from
    // before the swap.
    decltype(PlayerHas) _before = PlayerHas;
};

// An empty ResData counts as false and becomes "nothing", so it still takes its place in the
// compared list.
std::vector<std::string> Shown(const std::vector<ResData>& resources) {
    std::vector<std::string> shown;
    for (const ResData& data : resources)
        shown.push_back(data ? data.displayName() + " x" + std::to_string(data.count) : "nothing");
    return shown;
}

std::vector<std::string> Shown(const std::vector<Reward>& rewards) {
    std::vector<std::string> shown;
    for (const Reward& reward : rewards)
        shown.push_back(TextOf(reward.RewardType) + " x" + std::to_string(reward.Num));
    return shown;
}

// A short item key is completed: 2001 shows as 15002001. With the last argument true, a key that
// stands for a currency or another resource becomes that kind; with false it stays an item. The
// two rows for 15000056 show both: GuildCoin x5 and Item x5.
TEST_F(Resources, KnowWhatTheyAre) {
    const struct {
        ResData data;
        const char* text;
        const char* name;
        bool item, currency, other, sold, stored;
    } cases[] = {
        {ResData::NewItem(2001, 3, true), "{ResData:Item x3, ResStuff_Item:15002001}", "Wheat", true, false,
         false, true, true},
        {ResData::NewItem(giftBox, 1, true),
         "{ResData:ItemTreasurebox x1, ResStuff_ItemTreasurebox:15005002}", "Gift box", true, false, false,
         true, true},
        {ResData::NewItem(15000056, 5, true), "{ResData:GuildCoin x5, ResStuff_Currency:GuildCoin}",
         "Guild coins", false, true, false, true, false},
        {ResData::NewItem(15000056, 5, false), "{ResData:Item x5, ResStuff_Item:15000056}", "Guild coins",
         true, false, false, true, false},
        {ResData::NewItem(53, 9, true), "{ResData:Cash x9, ResStuff_Cash:Cash}", "Diamonds", false, true,
         false, false, false},
        {ResData::NewItem(59, 2, true), "{ResData:ActionPoint x2, ResStuff_Other:ActionPoint}", "Energy",
         false, false, true, false, false},
        {ResData::NewCurrency(eCurrencyType::TradeIce, 7),
         "{ResData:TradeIce x7, ResStuff_Currency:TradeIce}", "Ice shells", false, true, false, true, false},
        {ResData(), "{ResData:None x0, Null:Null}", "", false, false, false, false, false},
    };
    for (const auto& [data, text, name, item, currency, other, sold, stored] : cases) {
        EXPECT_EQ(data.ToString(), text);
        EXPECT_EQ(data.displayName(), name);
        // The text differs from row to row, so it serves as the message that tells which row has
        // failed.
        EXPECT_EQ(data.isResType_item(), item) << text;
        EXPECT_EQ(data.isResType_shopCurrency(), currency) << text;
        EXPECT_EQ(data.isResType_other(), other) << text;
        EXPECT_EQ(data.canBuyOnShop(), sold) << text;
        EXPECT_EQ(data.canPutInBackpackOrWarehouse(), stored) << text;
    }
    EXPECT_EQ(ResData::NewItem(giftBox, 1, true).spaceType(), Protocol::eItemType::Backpack);
    EXPECT_EQ(ResData::NewCoin(1).spaceType(), Protocol::eItemType::None);
    EXPECT_EQ(ResData::NewCoin(1).iconPath(), "Icon/coin");
    EXPECT_THAT(log, IsEmpty());
}

TEST_F(Resources, NameNothingWhenTheTablesDont) {
    // 9 has no row, but it keeps its place as an empty entry and the keys around it still load.
    // The log names 15000009, the key after completion, not the 9 that was passed.
    EXPECT_THAT(Shown(ResData::NewItems(std::to_array({wheat, 9, 2002}), 2, false)),
                ElementsAre("Wheat x2", "nothing", "Carrot x2"));
    EXPECT_THAT(TakeLog(), ElementsAre("企劃資料表找不到資料 : Itemlist (15000009)"));

    // DailyActive is a currency without a counterpart among the shop currencies, so the result is
    // empty and two lines are logged. The next test reaches it through NewOther instead.
    EXPECT_FALSE(ResData::NewCurrency(eCurrencyType::DailyActive, 1));
    EXPECT_THAT(TakeLog(),
                ElementsAre("沒有對應的列舉設定：DailyActive => ResType_ShopCurrency", "例外的類型：0"));
}

TEST_F(Resources, CountWhatThePlayerHas) {
    // The amounts all differ, so an answer taken from the wrong entry can't match by chance.
    // Experience and action points have no key of their own and are looked up under 0.
    has = {{{Owned::Item, wheat}, 12},
           {{Owned::Currency, static_cast<std::int32_t>(eCurrencyType::Cash)}, 30},
           {{Owned::Currency, static_cast<std::int32_t>(eCurrencyType::GuildCoin)}, 40},
           {{Owned::Currency, static_cast<std::int32_t>(eCurrencyType::DailyActive)}, 50},
           {{Owned::Exp, 0}, 600},
           {{Owned::ActionPt, 0}, 70}};
    EXPECT_EQ(ResData::NewItem(wheat, 1, true).playerOwneCount(), 12u);
    EXPECT_EQ(ResData::NewCash(1).playerOwneCount(), 30u);
    EXPECT_EQ(ResData::NewItem(15000056, 1, true).playerOwneCount(), 40u);
    // Made as an "other" resource, yet counted as a currency: the 50 stands under Owned::Currency.
    EXPECT_EQ(ResData::NewOther(ResType_Other::DailyActive, 1).playerOwneCount(), 50u);
    EXPECT_EQ(ResData::NewOther(ResType_Other::PlayerExp, 1).playerOwneCount(), 600u);
    EXPECT_EQ(ResData::NewOther(ResType_Other::ActionPoint, 1).playerOwneCount(), 70u);
    EXPECT_EQ(Reward(eRewardType::Item, wheat).GetPlayerHaveNum(), 12u);
    // A currency reward carries the currency's own number, 4 for guild coins. The static
    // GetPlayerHaveNum takes an item key and finds the currency behind it, so 15000055 gives the
    // 50 of DailyActive.
    EXPECT_EQ(Reward(eRewardType::Currency, 4).GetPlayerHaveNum(), 40u);
    EXPECT_EQ(Reward::GetPlayerHaveNum(15000055), 50u);
    EXPECT_EQ(Reward::GetPlayerHaveNum(wheat), 12u);
    // Checked here because the two calls that follow have no count to give: each answers 0 and
    // logs a line.
    EXPECT_THAT(log, IsEmpty());
    EXPECT_EQ(ResData::NewOther(ResType_Other::GuildContribution, 1).playerOwneCount(), 0u);
    EXPECT_EQ(ResData::NewCurrency(ResType_Currency::GuildFunds, 1).playerOwneCount(), 0u);
    EXPECT_THAT(log, ElementsAre("待取得玩家公會貢獻值資料", "例外的遊戲貨幣類型：GuildFunds"));
}

// Wheat is 2 + 3 = 5 and coins are 1 + 4 = 5, since item 51 is the coins. A sum stands where the
// last of its kind stood, so the unknown 99, third in the list, comes out first. The empty entry
// is dropped.
TEST_F(Resources, AddUpByItemAndKeepTheLastPlace) {
    std::vector list = {ResData::NewItem(2001, 2, false),        ResData(),
                        ResData::NewOther(ResType_Other(99), 1), ResData::NewCoin(1),
                        ResData::NewItem(2001, 3, false),        ResData::NewItem(51, 4, false)};
    // Throws away what making the list may have logged, so the check at the end sees only later
    // lines.
    TakeLog();
    ResData::MargeSameData(list);
    EXPECT_THAT(Shown(list), ElementsAre(" x1", "Wheat x5", "Coins x5"));
    EXPECT_THAT(log, ElementsAre("無法檢查是否為相同物件的物品：{ResData:99 x1, ResStuff_Other:99}"));
}

TEST_F(Resources, ShowWhatIsInABox) {
    // RewardTips is one flat list in which key and count take turns, so six numbers give three
    // items.
    SetTable<TreasureboxList>("Pkey,RewardTips\n1,15001001;5;15001002;3;15005003;1\n");
    EXPECT_THAT(Shown(ResData::NewItem(giftBox, 1, false).displayRewardItems()),
                ElementsAre("Wheat seeds x5", "Carrot seeds x3", "Berry pie x1"));
    // An item that is no box gives an empty list, not itself.
    EXPECT_THAT(ResData::NewItem(wheat, 1, false).displayRewardItems(), IsEmpty());
}

TEST_F(Resources, AreMadeFromDropsAndRewardRows) {
    SetTable<DropList>("Pkey,DropItemId,DropCount\n1,15001001,5\n");
    // There is no column for the first reward's id. A currency reward without one comes out as
    // coins, so type 3 with 200 gives "Coins x200".
    SetTable<RewardList>(
        "Pkey,RewardType01,RewardItemQuant01,RewardType02,RewardId02,RewardItemQuant02\n"
        "1,3,200,4,15005003,1\n");
    EXPECT_THAT(Shown({ResData::NewDropData(1)}), ElementsAre("Wheat seeds x5"));
    EXPECT_THAT(Shown(ResData::NewRewardList(1)), ElementsAre("Coins x200", "Berry pie x1"));
    EXPECT_THAT(log, IsEmpty());

    // Each slot stands for itself. Slots 1 and 6 come through, slot 2 has no count and is left out
    // silently, and slots 3 and 4 are left out with a log line each. Slot 5 is unset, which
    // doesn't end the list.
    RewardList row;
    row.RewardType01 = 3, row.RewardId01 = 4, row.RewardItemQuant01 = 5;   // guild coins
    row.RewardType02 = 4, row.RewardId02 = wheat;                          // none of it
    row.RewardType03 = 3, row.RewardId03 = 8, row.RewardItemQuant03 = 1;   // white gems
    row.RewardType04 = 12, row.RewardId04 = 8, row.RewardItemQuant04 = 1;  // no such type
    row.RewardType06 = 1, row.RewardItemQuant06 = 6;
    EXPECT_THAT(Shown(ResData::NewRewardList(row)), ElementsAre("Guild coins x5", "Experience x6"));
    EXPECT_THAT(log, ElementsAre("例外的貨幣類型：WhiteGem", "要求將值轉成例外的列舉值：(eRewardType) 12"));
    EXPECT_EQ(ResData::NewReward(Reward(eRewardType::Currency, 4, 5), false).resType(),
              ResType::GuildContribution);
}

TEST_F(Resources, RewardsAreListedByTheirType) {
    using RewardService::GetRewards;
    // 3 and 17000003 name the same row. The third argument lets the SystemFlag reward in, at its
    // place before the currency. A reward with a count of 0 is listed too.
    EXPECT_THAT(Shown(GetRewards(3, false, false)),
                ElementsAre("PlayerExp x50", "PlayerTool x0", "Currency x20"));
    EXPECT_THAT(Shown(GetRewards(17000003, false, true)),
                ElementsAre("PlayerExp x50", "PlayerTool x0", "SystemFlag x1", "Currency x20"));
    // With the second argument true, id 0 passes as "no reward" without a log line. That covers 0
    // alone: 9 is still logged as missing, and so is 0 when the argument is false.
    EXPECT_THAT(GetRewards(0, true, false), IsEmpty());
    EXPECT_THAT(log, IsEmpty());
    EXPECT_THAT(GetRewards(0, false, false), IsEmpty());
    EXPECT_THAT(GetRewards(9, true, false), IsEmpty());
    EXPECT_THAT(log, ElementsAre("Reward id = 0 not in data", "企劃資料表找不到資料 : RewardList (17000009)",
                                 "Reward id = 9 not in data"));
}

TEST_F(Resources, RewardsTellHowTheyAreShown) {
    // Must come before the array, which calls the getters while it is being filled. At level 2 the
    // plough shows the look of the next level, steel; passing true asks for the present one, iron.
    has[{Owned::ToolLevel, plough}] = 2;
    const Reward tool(eRewardType::PlayerTool, plough);
    const std::pair<std::string, std::string> cases[] = {
        {Reward(eRewardType::PlayerExp, 0).GetRewardName(), "Experience"},
        {Reward(eRewardType::Currency, 6).GetRewardIconPath(), "Icon/shell_desert"},
        {Reward(eRewardType::Item, wheat).GetRewardDesc(), "The mill makes flour of it."},
        {Reward(eRewardType::ProfessionExp, 81000001).GetRewardName(), "Farming"},
        {tool.GetRewardIconPath(), "Icon/plough_steel"},
        {tool.GetRewardIconPath(true), "Icon/plough_iron"},
        {tool.GetRewardName(true), "Iron plough"},
        {tool.GetRewardDesc(), ""},
    };
    for (const auto& [shown, expected] : cases)
        EXPECT_EQ(shown, expected);
    EXPECT_THAT(TakeLog(), IsEmpty());

    // The same Reward now answers differently, so the level is looked up at each call and not kept
    // from when the reward was made.
    has[{Owned::ToolLevel, plough}] = 3;
    EXPECT_EQ(tool.GetRewardIconPath(), "") << "there is no higher level";
    EXPECT_EQ(Reward(eRewardType::Currency, 8).GetRewardIconPath(), "");
    EXPECT_EQ(Reward(eRewardType::Partner, 1).GetRewardName(), "");
    EXPECT_THAT(log, ElementsAre("No ToolBarFunctionLevel data", "例外的類型：WhiteGem",
                                 "No Itemlist data = 0", "例外的獎勵類型：Partner"));
}

TEST_F(Resources, PairsAnswerInBothDirections) {
    EXPECT_EQ(TradeSpeedUpMap_TerrainPkey_BuffType.getB(61000003), eBuffType::Buff_HorseSpeedUpForest);
    EXPECT_EQ(RewardUpMap_Currency_BuffType.getA(eBuffType::Buff_OrderRewardSand), eCurrencyType::TradeSand);
    // 61000007 has no pair. tryGetB with false tells so by its empty answer alone, while getB
    // returns None and logs a line, hence the look at the log between the two.
    EXPECT_FALSE(TradeDistUpMap_TerrainPkey_BuffType.tryGetB(61000007, false));
    EXPECT_THAT(log, IsEmpty());
    EXPECT_EQ(TradeDistUpMap_TerrainPkey_BuffType.getB(61000007), eBuffType::None);
    EXPECT_THAT(log, ElementsAre("沒有對應的列舉設定：61000007 => eBuffType"));
}

TEST_F(Resources, ItemColumnsThatHoldTooLittleAreNoItem) {
    const std::int32_t values[] = {wheat, 5};
    UnlockResourseList step;
    // The middle number is how many values the column holds. Two make a key and a count. One is
    // too few, so the key stays 0, as it does for the third column, which is never set; both still
    // have their places in the result.
    step.Item01 = {values, 2, 0};
    step.Item02 = {values, 1, 0};
    const auto items = ItemsOf(step);
    EXPECT_EQ(items[0].pkey, wheat);
    EXPECT_EQ(items[0].count, 5);
    EXPECT_EQ(items[1].pkey, 0);
    EXPECT_EQ(items[2].pkey, 0);
}

}  // namespace
