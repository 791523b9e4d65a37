// Prices, shops and purchases, against the offline game's own rules.

#include <limits>

#include "buying/BuyItemUtility.h"
#include "buying/BuyRequests.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/ProductionRows.h"
#include "data/rows/QuestsRows.h"
#include "events/ShopEvents.h"
#include "events/ZOREvent.h"
#include "player/OfflineWindows.h"
#include "protocol/records/OrderRecords.h"
#include "protocol/records/ShopRecords.h"
#include "session/ZORProtocol.h"
#include "shop/UIShopNew.h"
#include "ui/confirm/CheckItemCostUtility.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/dialog/UIPromptMessage.h"

namespace {

using Protocol::eCurrencyType;
using Protocol::eErrorId;
using testing::AllOf;
using testing::Contains;
using testing::Not;
using Texts = std::vector<std::string>;

// A shop can be asked for by its full key or by the short one, so 84000101 and 101 lead to the
// same shop.
constexpr std::int32_t mainShop = 84000101, timeShop = 84000102;
constexpr std::int32_t wheatSeed = 15001001, carrotSeed = 15001002, carrot = 15002002, wood = 15004001,
                       stone = 15004002, nameTag = 15005001;

// Sets up small shops and prices and collects what the callbacks report. The listeners write short
// lines into told, in the order they are called, so a test can check both the results and their
// order.
class Purchases : public OfflineWindows {
protected:
    /// Goods of the main shop: row, limit type, its two values, money, item, stack.
    void Sell(const std::string& rows) {
        // The table has to be in place before Init, which builds the goods and their prices from
        // it. The log is emptied last, so that remarks on these rows don't mix with those a test
        // looks for.
        SetTable<ShopList>(
            "Pkey,ShopId,OnsaleType,OnsaleMin,LimitType,LimitValue,MoneyType,ItemId,ItemStack,"
            "DiscountWeight\n" +
            rows);
        PlayerData::Of<PlayerShop>() = {};
        PlayerData::Of<PlayerShop>().Init();
        log.clear();
    }
    // The row must be one of the main shop's, as the result of Find is used without a check. Fetch
    // the goods anew after each Sell, which replaces the shop they belong to.
    static const NewShopGoods& Goods(std::int32_t row) {
        return *PlayerData::Of<PlayerShop>().GetShopInfo(101)->Find(TableTool<ShopList>::MakeFullID(row));
    }
    static std::uint32_t Diamonds() { return PlayerData::Of<PlayerMoney>().currency.Cash; }
    static const Object& Box() { return *UIManager::GetUI<UIConfirmBox>()->object; }

    BuyItemUtility::BuyEnd HearEnd() {
        return {this, [this](const CheckBuyResDataPack& pack) {
                    told.push_back(fmt::format("buy {} {}", static_cast<int>(pack.buyResult()),
                                               static_cast<int>(pack.ctrlResult())));
                }};
    }
    ZORProtocol::BuyListener HearBuy() {
        return {this, [this](const OnBuyGoodResult& result) {
                    told.push_back(fmt::format("{} x{}", Protocol::NameOf(result.errorId), result.BuyNum));
                }};
    }
    // The number is 0 when the action may go on, 1 when something is still lacking and 2 when the
    // row that was asked about isn't known.
    CheckItemCostUtility::Result HearCost() {
        return {this, [this](CheckItemCostUtility::CheckCostItemResult result) {
                    told.push_back(fmt::format("cost {}", static_cast<int>(result)));
                }};
    }
    Callback<void()> GoOn() {
        return {this, [this] { told.emplace_back("go on"); }};
    }
    // Empties told as it returns it, so each check sees only what came since the last one.
    Texts Take() { return std::exchange(told, {}); }

    Texts told;
};

TEST_F(Purchases, GoodsCostWhatTheirStackDoesAndNeverLessThanThat) {
    SetTable<ItemPrice>(
        "Pkey,ItemCoinSellPrice,ItemCoinBuyPrice,ItemCashBuyPrice,OrderTradeSandReward\n"
        "1,1,5,2000000000,7\n");
    using namespace BuyItemUtility;
    // The one row gives a price for coins and one for trade sand. A currency without a price, or
    // an item without a row, costs 0 and leaves a remark in the log; wood would need row 9, which
    // is 16000009.
    EXPECT_EQ(GetItemBuyPrice(wheatSeed, eCurrencyType::Coin), 5);
    EXPECT_EQ(GetItemBuyPrice(wheatSeed, eCurrencyType::TradeSand), 7);
    EXPECT_EQ(GetItemSellPrice(wheatSeed, eCurrencyType::Coin), 1);
    log.clear();
    EXPECT_EQ(GetItemBuyPrice(wheatSeed, eCurrencyType::WhiteGem), 0);
    EXPECT_EQ(GetItemSellPrice(wheatSeed, eCurrencyType::Cash), 0);
    EXPECT_EQ(GetItemBuyPrice(wood, eCurrencyType::Coin), 0);
    EXPECT_EQ(TakeLog(), (Texts{"例外的幣別：8", "例外的幣別：1",
                                "指定的物品找不到對應的 ItemPrice 資料：15004001 => 16000009"}));

    Sell(
        "1,84000101,1,0;5,1,0;1,0,15001001,3,0;85\n"   // three at 85 %
        "2,84000101,1,0;6,1,0;1,0,15001001,3,\n"       // shown later
        "3,84000101,0,0;1,1,0;1,1,15001001,99,0;90\n"  // more than money can say
        "4,84000101,2,1;1,1,0;1,0,15001001,1,\n"
        "5,84000101,2,1;2,1,0;1,0,15001001,1,\n"
        "6,84000101,1,0,1,0;1,0,15001001,1,\n");
    // Three seeds at 5 coins make 15, and 85 % of that is 12.75, which is rounded up to 13. In row
    // 3, 99 times 2000000000 is more than 32 bits hold, so the price stops at the largest value
    // instead of wrapping round, and the discount is taken from there.
    EXPECT_EQ(Goods(1).OriginalPrice, 15u);
    EXPECT_EQ(Goods(1).DiscountPrice, 13u);
    EXPECT_EQ(Goods(2).DiscountPrice, 15u);
    EXPECT_EQ(Goods(3).OriginalPrice, std::numeric_limits<std::uint32_t>::max());
    EXPECT_GT(Goods(3).DiscountPrice, 3'000'000'000u);
    // Rows 1 and 2 differ in the 5 and 6 of OnsaleMin, which decides whether they are shown, and
    // so do 4 and 5 in their 1 and 2. A hidden row still has its price, as row 2 showed above.
    std::vector<std::int32_t> shown;
    for (const NewShopGoods& goods : PlayerData::Of<PlayerShop>().GetShopInfo(mainShop)->GetCanShowGoods())
        shown.push_back(GameDataManager::HalfKey(goods.ShopListPKey));
    EXPECT_EQ(shown, (std::vector{1, 4}));
}

TEST_F(Purchases, TheServerChoosesTheGoodsOfSomeShops) {
    SetTable<ShopInfo>("Pkey,ShopType,ShopQueue\n101,4,9\n102,2,1\n103,2,1\n");
    Sell(
        "1,84000102,1,0;1,1,0;1,0,15001001,1,\n2,84000102,1,0;1,1,0;1,0,15001002,1,\n"
        "3,84000103,1,0;1,1,0;1,0,15004001,1,\n4,84000102,1,0;1,1,0;1,0,15999999,1,\n");
    ZOREvent::Register<OnShopInfoUpdated>(
        this, [this](const OnShopInfoUpdated& shop) { told.push_back(std::to_string(shop.ShopId)); });
    ZOREvent::Register<OnBuyGoodSucceeded>(this, [this](const OnBuyGoodSucceeded& goods) {
        told.push_back(fmt::format("bought {} {}", goods.PKeyShopGoods, goods.isMagicShop));
    });
    PlayerShop& shops = PlayerData::Of<PlayerShop>();
    // The main shop has 9 as its ShopQueue against 1 for the others, so it comes last of the
    // three.
    EXPECT_EQ(shops.GetShopIndex(mainShop), 2);
    // The table has rows for this shop, but none counts as on sale until the server has made its
    // offer.
    EXPECT_TRUE(shops.GetShopInfo(timeShop)->ShopGoods.empty());

    // Row 0 serves as a base, so that first + 2 is the full key of row 2.
    const std::int32_t first = TableTool<ShopList>::MakeFullID(0);
    Protocol::Outer::Shop::ShopInformation offer{.RefreshTimeMilliSeconds = 5};
    // Each entry holds the goods, the percentage of the price and how often they can be bought.
    // Entries for two shops come mixed, and each goes to the shop that its row names, in the order
    // of the offer.
    offer.ShopGoods[0] = {first + 2, 50, 3};
    offer.ShopGoods[1] = {first + 3, 100, 1};
    offer.ShopGoods[2] = {first + 4, 100, 1};  // of a thing that there isn't
    offer.ShopGoods[3] = {first + 1, 100, 1};
    auto bytes = ZORProtocol::Bytes(offer);
    // Hands the bytes to the handler of message 10002 just as if they had arrived from the server.
    MessageTable::Dispatch(10002, bytes.data());
    EXPECT_EQ(Take(), (Texts{"84000102", "84000103"}));
    ASSERT_EQ(shops.GetShopInfo(102)->ShopGoods.size(), 2u);
    const NewShopGoods& cheap = shops.GetShopInfo(timeShop)->ShopGoods[0];
    EXPECT_EQ(cheap.DiscountPrice, 6u);

    shops.BuyGoodSuccess(first + 2, 2);
    EXPECT_EQ(cheap.AvailableBuyTimes, 1u);
    // One purchase is left and two are reported. The count is unsigned, so it has to stop at 0 and
    // not wrap round. Goods that nobody offers, as below, raise no event.
    shops.BuyGoodSuccess(first + 2, 2);
    EXPECT_EQ(cheap.AvailableBuyTimes, 0u) << "not four billion";
    shops.BuyGoodSuccess(first + 99, 1);
    EXPECT_EQ(Take(), (Texts(2, fmt::format("bought {} true", first + 2))));
}

TEST_F(Purchases, MoneyAndRoomAreSharedByAllThatIsBoughtTogether) {
    SetTable<ItemPrice>("Pkey,ItemCashBuyPrice\n1,40\n2,50\n3,60\n9,2000000000\n");
    Sell(
        "1,84000101,1,0;1,1,0;1,1,15001001,1,\n2,84000101,1,0;1,1,0;1,1,15001002,1,\n"
        "3,84000101,1,0;1,1,0;1,1,15002001,1,\n4,84000101,1,0;1,2,1;5,1,15002002,100,\n"
        "5,84000101,1,0;1,1,0;9,1,15004001,1,\n6,84000101,1,0;1,2,,1,15004002,1,\n");
    // Adds one more item to the pack and returns the verdict on just that one, which depends on
    // what the pack holds already.
    const auto result = [](CheckBuyResDataPack& pack, std::int32_t item, std::int32_t count = 1) {
        pack.addCheckItemCanBuy({ResData::NewItem(item, count, true), mainShop, ResType_ShopCurrency::Cash});
        return pack.allBuyItems().back().checkResult();
    };
    using enum CheckCanBuyResult;
    CheckBuyResDataPack three;
    EXPECT_EQ(result(three, wheatSeed), CanBuy);
    EXPECT_EQ(result(three, carrotSeed), CanBuy);
    // The player has 100 diamonds: 40 + 50 = 90 can be paid, but with 60 more it is 150. The item
    // that is too much stays in the pack and counts in its total.
    EXPECT_EQ(result(three, wheat), CurrencyNotEnought);
    EXPECT_EQ(three.totalCashPrice(), 150);
    EXPECT_FALSE(three.canBuy());
    EXPECT_FALSE(three.addCheckItemCanBuy({ResData::NewItem(wheat, 1, true), mainShop, {}})) << "twice";

    CheckBuyResDataPack others;
    EXPECT_EQ(result(others, carrot, 60), ProfessionLevelNotEnought);
    EXPECT_EQ(others.cantBuyMes(), "Farming level is too low");
    EXPECT_EQ(result(others, wood, 2), PlayerLevelNotEnought);
    // Two times 2000000000 is beyond a signed 32-bit number, so the total stops at the largest one
    // and can't turn negative.
    EXPECT_EQ(others.totalCashPrice(), std::numeric_limits<std::int32_t>::max());
    EXPECT_EQ(result(others, Reward::DIAMOND_ITEM_PKEY), NoShopData);
    EXPECT_TRUE(others.haveAnyItemCantBuyForever());

    CheckBuyResDataPack room;
    // Plenty of money, so that only room can be the reason for a refusal. Thirty full stacks fit
    // by themselves, but the second thirty are judged together with the first.
    PlayerData::Of<PlayerMoney>().currency.Cash = 4'000'000'000u;
    Sell(fmt::format("1,84000101,1,0;1,1,0;1,1,15001001,{0},\n2,84000101,1,0;1,1,0;1,1,15001002,{0},\n",
                     FullStack(wheatSeed)));
    EXPECT_EQ(result(room, wheatSeed, 30), CanBuy);
    EXPECT_EQ(result(room, carrotSeed, 30), WarehouseSlotNotEnought) << "thirty places for each";
}

TEST_F(Purchases, TheOfflineGameSellsOnlyForTheRightPrice) {
    Sell(
        "1,84000101,1,0;1,1,0;1,0,15001001,3,\n2,84000101,1,0;1,1,0;9,0,15001001,1,\n"
        "3,84000101,1,0;1,2,1;2,0,15001001,1,\n4,84000101,1,0;1,1,0;1,0,15004001,99,\n"
        "5,84000101,1,0;1,1,0;1,1,15005001,1,\n6,84000101,1,0;1,1,,0,15001001,1,\n");
    using enum ResType_ShopCurrency;
    // The offline game checks the price that the request names. Two purchases of three seeds at 5
    // coins make 30, so 29 counts as an outdated price and asks for a refresh.
    const struct {
        std::int32_t row;
        std::uint32_t count;
        ResType_ShopCurrency currency;
        std::uint32_t price;
        const char* result;
    } cases[] = {{1, 2, Coin, 30, "Success"},
                 {1, 2, Coin, 29, "PlayerShop_Refresh"},
                 {1, 2, Cash, 30, "PlayerShop_Currency"},
                 {1, 0, Coin, 0, "PlayerShop_BuyGoodsNum"},
                 {1, 4'000'000'000u, Coin, 30, "PlayerShop_BuyGoodsNum"},
                 {2, 1, Coin, 5, "PlayerShop_PlayerLVLimit"},
                 {3, 1, Coin, 5, "PlayerShop_LVError"},
                 {6, 1, Coin, 5, "PlayerShop_CantBuy"},
                 {5, 3, Cash, 150, "PlayerCurrency_NotEnough"},
                 {4, 60, Coin, 118'800, "PlayerShop_NoSpace"},
                 {99, 1, Coin, 5, "PlayerShop_BuyGoodsId"}};
    // Enough for the 60 * 99 * 20 = 118800 coins of the wood, so that this case fails for want of
    // room and not of money.
    Do("addmoney 0 200000");
    const std::uint32_t before = Coins();
    for (const auto& one : cases) {
        ZORProtocol::Request_Q_Buy(TableTool<ShopList>::MakeFullID(one.row), one.count, one.currency,
                                   one.price, HearBuy());
        Run(3);
        EXPECT_EQ(Take(), Texts{fmt::format("{} x{}", one.result, one.count)});
    }
    // Only the first case went through: 30 coins are gone and 2 * 3 seeds have come.
    EXPECT_EQ(Coins(), before - 30);
    EXPECT_EQ(Count(wheatSeed), 20 + 6);
}

TEST_F(Purchases, ClothesArePaidForOnce) {
    constexpr std::int32_t bob = 85010801, bobItem = 15007023;
    Do("addmoney 0 50000");
    const auto price =
        static_cast<std::uint32_t>(BuyItemUtility::GetItemBuyPrice(bobItem, eCurrencyType::Coin));
    const std::uint32_t before = Coins();
    // The second request is sent after the first has been answered, and being the owner already is
    // what refuses it. The price is taken only once.
    for (int twice = 0; twice < 2; ++twice) {
        ZORProtocol::Request_Q_Buy(bob, 1, ResType_ShopCurrency::Coin, price, HearBuy());
        Run();
    }
    EXPECT_EQ(told, (Texts{"Success x1", "PlayerWardrobe_Owned x1"}));
    EXPECT_EQ(Coins(), before - price);
}

TEST_F(Purchases, OneThatWasntSentIsntReportedAsBought) {
    const std::int32_t first = TableTool<ShopList>::MakeFullID(1001);
    for (const bool isGuild : {false, true}) {
        // The second request comes while the first still waits for its answer, so it isn't sent
        // and fails at once. The first must then get its own result and not be mistaken for the
        // other. The guild's way has to keep the same rule.
        const auto buy = [&](std::uint32_t count) {
            isGuild ? ZORProtocol::GuildRequest_Q_BuyShopItem(first, count, HearBuy())
                    : ZORProtocol::Request_Q_Buy(first, count, ResType_ShopCurrency::Cash, count, HearBuy());
        };
        buy(1);
        buy(2);
        EXPECT_EQ(Take(), Texts{"Fail x2"});
        Run(3);
        EXPECT_EQ(Take(), Texts{"Success x1"});
    }
    // This time the server never answers, and after a while the request is given up as failed.
    // Only the two single purchases have cost anything, so 100 diamonds become 98.
    Do("silent 10003");
    ZORProtocol::Request_Q_Buy(first, 3, ResType_ShopCurrency::Cash, 3, HearBuy());
    Run(120);
    EXPECT_EQ(Take(), Texts{"Fail x3"});
    EXPECT_EQ(Diamonds(), 98u);
    EXPECT_EQ(Count(wheatSeed), 22);
}

TEST_F(Purchases, RunOneAfterTheOtherUntilOneFails) {
    const std::vector<CheckBuyResData> both = {
        {ResData::NewItem(wheatSeed, 1, false), mainShop, ResType_ShopCurrency::Cash},
        {ResData::NewItem(wood, 2, false), mainShop, ResType_ShopCurrency::Cash}};
    // With the first argument set the player is asked before anything is sent, so nothing is
    // reported yet. The button carries the total, one seed and two wood at a diamond each.
    BuyItemUtility::CheckAndBuyShopItems(true, both, true, HearEnd());
    EXPECT_EQ(Take(), Texts());
    EXPECT_THAT(Look::TextsOf(Box()), Contains("Wheat seeds, Wood")) << "what is bought";
    Look::Press(Box(), "3");
    Run();
    EXPECT_EQ(Take(), Texts{"buy 1 1"});
    EXPECT_EQ(Diamonds(), 97u);
    EXPECT_EQ(Count(wood), 32);

    // The first purchase is refused, which ends the row: the wood isn't requested and no diamond
    // is spent.
    Do("refuse 10003 212003");
    BuyItemUtility::CheckAndBuyShopItems(true, both, false, HearEnd());
    Run();
    EXPECT_EQ(Take(), Texts{"buy 3 1"});
    EXPECT_EQ(Diamonds(), 97u) << "the second was never asked for";

    // Nothing is needed, or nobody knows what.
    BuyItemUtility::CheckAndDirectBuyItem(wheatSeed, 0, true, HearEnd());
    BuyItemUtility::CheckAndDirectBuyItem(15999999, 1, true, HearEnd());
    BuyItemUtility::CheckAndDirectBuyItem(true, 85999999, 1, true, HearEnd());
    // Needing nothing counts as bought, while an unknown item or unknown goods can't be. Both are
    // reported at once, without a run in between.
    EXPECT_EQ(Take(), (Texts{"buy 1 0", "buy 2 0", "buy 2 0"}));

    Sell("1,84000101,1,0;1,1,0;1,0,15001001,8,\n");
    UIShopNew::BuyGoods(true, Goods(1), 3);  // for coins nobody is asked
    Run();
    // Eight seeds at 5 coins make 40 a time.
    EXPECT_EQ(Coins(), 5000u - 3 * 40);

    Sell("1,84000101,1,0;1,1,0;1,1,15005001,1,\n");
    // Two name tags at 50 diamonds cost 100, but only 97 are left, so the price is red and the
    // button offers more diamonds. Choosing that ends the purchase without buying.
    BuyItemUtility::CheckAndDirectBuyItem(nameTag, 2, true, HearEnd());
    EXPECT_THAT(Look::TextsOf(Box()), Contains("<color=red>100</color>"));
    Look::Press(Box(), "Buy more");
    EXPECT_EQ(Take(), Texts{"buy 2 3"});

    Sell("1,84000101,1,0;1,1,0;1,4,15005002,1,\n");  // the guild's coins are earned
    UIShopNew::BuyGoods(false, Goods(1), 1);
    EXPECT_THAT(Look::TextsOf(Box()), AllOf(Contains("Close"), Not(Contains("Buy more"))));
}

TEST_F(Purchases, WhatAnActionLacksIsBoughtOnTheWay) {
    Sell("1,84000101,1,0;1,1,0;1,1,15001001,10,\n");
    using namespace CheckItemCostUtility;
    const auto seeds = [](std::int32_t count) { return ResData::NewItem(wheatSeed, count, false); };
    EXPECT_TRUE(JustCheck({}));
    EXPECT_TRUE(JustCheck({seeds(10), seeds(10)}));
    EXPECT_FALSE(JustCheck({seeds(10), seeds(11)})) << "together they are too many";

    // The same item named twice is added up: 35 are needed, 20 are there and 15 are lacking. They
    // are sold by ten for 10 diamonds, so two purchases bring 20 seeds for 20 diamonds. Afterwards
    // there are 40, because the check itself uses up nothing.
    Check({seeds(20), seeds(15)}, true, true, GoOn(), HearCost());
    EXPECT_THAT(Look::TextsOf(Box()), testing::IsSupersetOf({"15", "20"}))
        << "15 seeds, in two purchases of ten";
    Look::Press(Box(), "20");
    Run();
    EXPECT_EQ(Take(), (Texts{"go on", "cost 0"}));
    EXPECT_EQ(Count(wheatSeed), 40);
    EXPECT_EQ(Diamonds(), 80u);
    EXPECT_FALSE(UIManager::IsShow<UIConfirmBox>());

    // A failed purchase closes the question.
    Do("refuse 10003 212003");
    // One seed is lacking, which still means a whole purchase of ten, and so the button says 10.
    Check(wheatSeed, 41, true, true, GoOn(), HearCost());
    Look::Press(Box(), "10");
    Run();
    EXPECT_EQ(Take(), Texts{"cost 1"});
    EXPECT_EQ(Diamonds(), 80u);
    EXPECT_FALSE(UIManager::IsShow<UIConfirmBox>());

    // Coins come first; what no shop sells is only told; without a seller nothing is said.
    Check({ResData::NewCoin(6000), ResData::NewCash(600)}, true, true, GoOn(), HearCost());
    // Of 6000 coins 1000 are lacking, and that is shown before the missing diamonds are.
    EXPECT_THAT(Look::TextsOf(Box()), Contains("<color=red>1000</color>"));
    Look::Press(Box(), "Buy more");
    EXPECT_EQ(Take(), Texts{"cost 1"});
    Check({seeds(41), ResData::NewCash(600)}, true, true, GoOn(), HearCost());
    EXPECT_THAT(Look::TextsOf(Box()), testing::IsSupersetOf({"This can't be bought now.", "Close"}));
    UIConfirmBox::CloseAllPage();
    // Without a shop to buy from the answer comes at once, and no question is put.
    Check(wheatSeed, 41, std::nullopt, true, GoOn(), HearCost());
    EXPECT_EQ(Take(), Texts{"cost 1"});
}

TEST_F(Purchases, RowsOfTheTablesSayWhatTheyCost) {
    SetTable<DropList>("Pkey,DropItemId,DropCount\n1,15001001,20\n2,15001001,1\n");
    SetTable<QuestList>(
        "Pkey,ConditionType,ConditionParam01,ConditionParam02\n1,301,15001001,21\n2,902,1,21\n");
    SetTable<ProductList>("Pkey,MaterialId1,Materialcount1,MaterialId2,Materialcount2\n1,15001001,20,0,5\n");
    using namespace CheckItemCostUtility;
    using Protocol::Data::OrderCondition;
    // The second argument serves only to name the table, since a lambda's type can't easily be
    // given in the call.
    const auto key = []<class T>(std::int32_t row, T) { return TableTool<T>::MakeFullID(row); };
    // An empty entry asks for nothing and is passed over. The two drops add up to 20 + 1 = 21
    // seeds, one more than the player has.
    const OrderCondition once[] = {{key(1, DropList())}, {}},
                         twice[] = {{key(1, DropList())}, {key(2, DropList())}},
                         unknown[] = {{key(9, DropList())}};
    // These three need no purchase: 20 seeds are there, a material with the key 0 is ignored in
    // spite of its count of 5, and the quest of the other type takes no item.
    CheckConditions(once, GoOn(), HearCost());
    CheckWithProductMaterial(key(1, ProductList()), GoOn(), HearCost());
    CheckItemGiveQuest(key(2, QuestList()), GoOn(), HearCost());
    EXPECT_EQ(Take(), (Texts{"go on", "cost 0", "go on", "cost 0", "go on", "cost 0"}));
    CheckConditions(unknown, GoOn(), HearCost());
    CheckItemGiveQuest(key(9, QuestList()), GoOn(), HearCost());
    CheckBuildLvUp(key(9999, BuildingListLevel()), GoOn(), HearCost());
    // An unknown row ends with 2 alone, and the action isn't allowed to go on.
    EXPECT_EQ(Take(), Texts(3, "cost 2"));

    // The guild's way leads to the same goods.
    CheckConditions(twice, GoOn(), HearCost());
    EXPECT_TRUE(UIManager::IsShow<UIConfirmBox>());
    UIConfirmBox::CloseAllPage();
    // The quest wants 21 seeds, so one is bought for one diamond. It is still there afterwards, as
    // giving it away is left to the action.
    CheckItemGiveQuest(key(1, QuestList()), GoOn(), HearCost());
    Look::Press(Box(), "1");
    Run();
    EXPECT_EQ(Take(), (Texts{"go on", "cost 0"}));
    EXPECT_EQ(Count(wheatSeed), 21);
}

TEST_F(Purchases, NewcomersBeginWithNextToNothing) {
    // The command only changes what the offline game keeps; the player has to enter again before
    // the new state can be read here.
    Do("newplayer");
    Enter(account);
    EXPECT_EQ(profile.data.Level, 1u);
    EXPECT_EQ(Coins(), 200u);
    EXPECT_EQ(Diamonds(), 20u);
    EXPECT_EQ(Count(wheatSeed), 8);
    EXPECT_EQ(Count(wood) + Count(pie) + Count(giftBox), 0);
}

}  // namespace
