/*
 * Uses the shop window as a player would: it opens shops, switches tabs, types counts and buys
 * ordinary goods, rides and guild goods. A test first writes its own rows with Shops, which also
 * renews PlayerShop, and then opens the window and finds its pages in the object tree below it.
 * Purchases are judged by the player's items, coins and partners. The guild's answers are sent by
 * hand with Tell, so that the test decides when they arrive and what they say.
 */
#include <fmt/format.h>

#include "engine/ui/controls/TextField.h"
#include "engine/ui/controls/Toggle.h"
#include "events/PlayerEvents.h"
#include "events/ShopEvents.h"
#include "events/ZOREvent.h"
#include "player/OfflineWindows.h"
#include "player/guild/GuildData.h"
#include "player/partners/PlayerPartners.h"
#include "protocol/PacketIds.h"
#include "protocol/PktVariableHeader.h"
#include "shop/UIShopNew.h"
#include "shop/window/BuyInfoGroupCtrl.h"
#include "shop/window/UIShopNewItem.h"
#include "shop/window/UIShopPanel_Guild.h"
#include "shop/window/UIShopPanel_Ride.h"
#include "shop/window/UIShopPanel_Tab.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/lists/InfiniteScrollBase.h"
#include "world/entities/players/PlayerRide.h"

namespace {

using Protocol::eErrorId;
using testing::Contains;
using testing::ElementsAre;
using testing::IsSupersetOf;
using testing::Not;

class ShopWindow : public OfflineWindows {
protected:
    static constexpr std::int32_t wheatSeed = 15001001;
    // In "1,84000104,1,0;1,1,0;1,0,15001001,1" the goods of row 1 belong to shop 104, OnsaleMin
    // and LimitValue are both "0;1", MoneyType 0 means coins, and one piece of 15001001 is sold.
    // MoneyType 1 means diamonds and 4 the guild's goods.
    static constexpr const char* columns =
        "Pkey,ShopId,OnsaleType,OnsaleMin,LimitType,LimitValue,MoneyType,ItemId,ItemStack\n";

    template <class... Args>
    UIShopNew& Open(const Args&... args) {
        // The result is dereferenced, so the window's object has to exist even when nothing is
        // shown, as after an empty list.
        UIManager::OpenUI<UIShopNew>(args...);
        Run();
        return *UIManager::GetUI<UIShopNew>();
    }
    /// The shops of the tabs, by their rows.
    static std::vector<std::int32_t> Tabs(const UIShopNew& window) {
        std::vector<std::int32_t> rows;
        // The window holds full keys; HalfKey turns them back into the row numbers that the tests
        // write.
        for (const NewShopInfo& shop : window.tabPanel().shops())
            rows.push_back(GameDataManager::HalfKey(shop.ShopInfoPKey));
        return rows;
    }
    template <class T>
    static T& In(const UIShopNew& window) {
        return *window.object->GetBelow<T>();
    }
    /// The keys of the goods in the order of the page, by their rows.
    static std::vector<std::int32_t> Goods(const UIShopPanel_Goods& page) {
        std::vector<std::int32_t> rows;
        for (const NewShopGoods& goods : page.goods())
            rows.push_back(GameDataManager::HalfKey(goods.ShopListPKey));
        return rows;
    }
    void Shops(const std::string& shops, const std::string& goods) {
        SetTable<ShopInfo>("Pkey,ShopName,ShopType,ShopQueue\n" + shops);
        SetTable<ShopList>(columns + goods);
        // PlayerShop is emptied and set up again only once both tables are in place, so that
        // nothing read from earlier rows stays.
        PlayerData::Of<PlayerShop>() = {};
        PlayerData::Of<PlayerShop>().Init();
    }
    static Texts Messages() { return Seen<UIPromptMessage>(); }
};

TEST_F(ShopWindow, ListsWhatIsOpenToAllInTheOrderOfTheirQueue) {
    // Of these types only 0 and 3 are listed unasked. By ShopQueue that gives 104 (2), 102 (3) and
    // 105 (4); 101 has queue 1 but type 4, so it stays out.
    Shops(
        "101,1780001,4,1\n102,1780002,0,3\n103,1780003,5,2\n104,1780004,0,2\n105,1780005,3,4\n106,1780006,2,"
        "1\n",
        "1,84000104,1,0;1,1,0;1,0,15001001,1\n2,84000104,1,0;1,1,0;1,1,15004001,1\n"
        "3,84000103,1,0;1,1,0;1,0,15001002,1\n");
    UIManager::OpenUI("UIShopNew");  // as from the tray
    Run();
    const UIShopNew& window = *UIManager::GetUI<UIShopNew>();
    EXPECT_THAT(Tabs(window), ElementsAre(104, 102, 105));
    EXPECT_THAT(Seen<UIShopNew>(), IsSupersetOf({"Bas's animals", "100", "5000"})) << "diamonds and coins";

    // Nobody is in a guild: the page stays.
    auto& tabs = In<UIShopPanel_Tab>(window);
    // Index 2 is shop 105, the guild's. Index 1 is shop 102, which has no goods here and so shows
    // empty shelves.
    EXPECT_FALSE(UIManager::GetUI<UIShopNew>()->switchTab(2));
    EXPECT_EQ(tabs.selectTabIndex, 0);
    EXPECT_THAT(Messages(), Contains("You are in no guild. Join one first."));
    EXPECT_TRUE(UIManager::GetUI<UIShopNew>()->switchTab(1));
    EXPECT_THAT(Seen<UIShopNew>(), Contains("The shelves are empty today."));
    UIManager::CloseUI<UIShopNew>();

    // Others have to be named. What doesn't exist opens nothing.
    EXPECT_THAT(Tabs(Open(std::vector{103})), ElementsAre(103));
    UIManager::CloseUI<UIShopNew>();
    Open(std::vector<std::int32_t>{});
    EXPECT_FALSE(UIManager::IsShow<UIShopNew>());
    Open(std::vector{999});
    EXPECT_FALSE(UIManager::IsShow<UIShopNew>());
    Open(std::vector{106});
    // The reference from the first opening is still good, because closing keeps the window's
    // object and opening uses it again.
    EXPECT_TRUE(In<UIShopPanel_Tab>(window).showing());
    EXPECT_EQ(window.object->GetBelow<UIShopPanel_Goods>(), nullptr) << "the server's goods have no page";
}

TEST_F(ShopWindow, MarksTheTabWhosePageItShows) {
    // Eleven tabs: 101 to 110 take the indexes 0 to 9, and 111 takes index 10 by its queue
    // although its row is written first.
    std::string shops = "111,1780005,3,111\n";  // the guild's comes last
    for (int shop = 101; shop < 111; ++shop)
        shops += fmt::format("{},1780004,0,{}\n", shop, shop);
    Shops(shops, "");
    const UIShopNew& window = Open();
    auto& list = In<InfiniteScrollBase>(window);
    // Flips the toggle as a finger would and returns where it stands afterwards, since the window
    // may set it back. Tab 0 is flipped off and comes back on; tab 10 is flipped on and goes off
    // again.
    const auto tap = [&](int tab) {
        Toggle& toggle = *list.CheckAndGetIndexObj(tab)->GetBelow<Toggle>();
        toggle.SetValue(!toggle.Value());
        return toggle.Value();
    };
    EXPECT_TRUE(tap(0)) << "it is chosen already";
    // The later tabs have to be scrolled into reach before they have an object to tap.
    list.JumpToData(4);
    Run();
    EXPECT_FALSE(tap(10)) << "nobody is in a guild";
    EXPECT_TRUE(tap(9));
    EXPECT_EQ(In<UIShopPanel_Tab>(window).selectTabIndex, 9);
}

TEST_F(ShopWindow, SellsAsManyAsThePlayerSays) {
    // OnsaleMin decides whether goods are listed, LimitValue whether they can be bought. Row 2 has
    // "0;1" and "0;9", so a player of level 5 sees it with level 9 marked in red.
    Shops("104,1780003,0,1\n", "1,84000104,1,0;1,1,0;1,0,15001001,1\n2,84000104,1,0;1,1,0;9,0,15001002,1\n");
    const UIShopNew& window = Open();
    EXPECT_THAT(Seen<UIShopNew>(), IsSupersetOf({"Owned: 20", "<color=#AE4949>Level 9</color>"}));
    auto& box = In<BuyInfoGroupCtrl>(window);
    auto& field = In<TextField>(window);
    // Whatever is no number, or less than 1, becomes 1, and what is too large stops at INT32_MAX.
    // The field is rewritten to match the count.
    const std::pair<const char*, int> typed[] = {{"0", 1},  {"", 1}, {"some", 1}, {"3000000000", INT32_MAX},
                                                 {"-4", 1}, {"4", 4}};
    for (const auto& [text, count] : typed) {
        field.endEdit(text);
        EXPECT_EQ(box.buyCount(), count) << text;
        EXPECT_EQ(field.Value(), std::to_string(count));
    }
    // While the field is selected, news of money must not overwrite the typed text. The count
    // takes over the 12 only when typing ends.
    field.Select();
    field.TypeText("12");
    ZOREvent::Raise(OnAnyCurrencyChanged{});
    EXPECT_EQ(field.Value(), "12") << "work on the farm brings something while the player types";
    Typing::End();
    EXPECT_EQ(box.buyCount(), 12);
    // At 5 coins each, 2147483647 pieces cost 10737418235, which doesn't fit into 32 bits. One
    // more piece must not wrap the count either.
    field.endEdit("2147483647");
    EXPECT_THAT(Seen<UIShopNew>(), Contains("10737418235"));
    box.object->FindDeep("more")->Get<Button>()->click();
    EXPECT_EQ(box.buyCount(), INT32_MAX);
    // 4 less 1 makes 3 pieces: 20 + 3 = 23 seeds, and 3 times 5 = 15 coins.
    field.endEdit("4");
    box.object->FindDeep("less")->Get<Button>()->click();
    Press<UIShopNew>("Buy");
    EXPECT_EQ(Count(wheatSeed), 23);
    EXPECT_EQ(Coins(), 5000u - 15);
    EXPECT_THAT(Messages(), Contains("Bought!"));
    EXPECT_THAT(Seen<UIShopNew>(), IsSupersetOf({"Owned: 23", "4985"})) << "all of it at once";
    EXPECT_EQ(box.buyCount(), 3);

    PointerEvent tap;
    window.object->GetAllBelow<UIShopNewItem>()[1]->Click(tap);
    EXPECT_THAT(Seen<UIShopNew>(), Contains("You can't buy this yet."));
    // The count of 3 outlived the purchase, but choosing other goods starts again at 1.
    EXPECT_EQ(box.buyCount(), 1);
    Press<UIShopNew>("Buy");
    EXPECT_EQ(Count(15001002), 10) << "the button does nothing";

    // A copy of the goods is given a limit of 2 and shown directly, so no limited row is needed.
    // At 1 only "more" works; 5 is cut down to 2, and then only "less" does.
    NewShopGoods few = box.object->GetAbove<UIShopPanel_General>()->goods()[0];
    few.HasLimitTimes = true;
    few.AvailableBuyTimes = 2;
    box.showFullInfo(few);
    const auto isUsable = [&](const char* button) {
        return box.object->FindDeep(button)->Get<Button>()->IsUsable();
    };
    EXPECT_FALSE(isUsable("less"));
    EXPECT_TRUE(isUsable("more"));
    box.setBuyCount(5);
    EXPECT_EQ(box.buyCount(), 2);
    EXPECT_TRUE(isUsable("less"));
    EXPECT_FALSE(isUsable("more"));
}

TEST_F(ShopWindow, BringsOutMoreAtANewLevel) {
    // Row 1 has "0;6" and is hidden from a player of level 5, which leaves row 2 as the chosen
    // one.
    Shops("104,1780003,0,1\n", "1,84000104,1,0;6,1,0;6,1,15001001,1\n2,84000104,1,0;1,1,0;1,0,15001002,1\n");
    const UIShopNew& window = Open();
    const auto& page = In<UIShopPanel_General>(window);
    EXPECT_THAT(Goods(page), ElementsAre(2));
    In<BuyInfoGroupCtrl>(window).setBuyCount(3);
    // The level has to be changed before the event, because the page reads it when the event
    // arrives. The exchange also hands back the old level that the event carries.
    const std::uint32_t before = std::exchange(profile.data.Level, 6);
    ZOREvent::Raise(OnLevelChanged{before, 6});
    EXPECT_THAT(Goods(page), ElementsAre(1, 2));
    EXPECT_THAT(Seen<UIShopNew>(), Contains("100")) << "the diamonds that one of them costs";
    Press<UIShopNew>("Buy");
    // Row 1 now stands before row 2, yet the choice and its count of 3 stay with row 2: 10 + 3 =
    // 13.
    EXPECT_EQ(Count(15001002), 13) << "the choice is still the same";
}

TEST_F(ShopWindow, RidesThatThePlayerHasStandLast) {
    Shops("106,1780005,1,1\n",
          "1,84000106,1,0;1,1,0;1,0,15005301,1\n2,84000106,1,0;1,1,0;1,0,15005302,1\n"
          "3,84000106,1,0;1,1,0;1,0,15005303,1\n");
    // A partner's number is the ride's full key without its last two digits, so rows 101 and 201
    // give numbers ending in 1 and 2.
    const std::int32_t donkey = TableTool<RideList>::MakeFullID(101) / 100;
    PlayerData::Of<PlayerPartners>().partners = {{donkey}};
    const UIShopNew& window = Open();
    const auto& page = In<UIShopPanel_Ride>(window);
    // Row 1 is the donkey and goes behind the others. Once row 2 is bought as well, the owned ones
    // follow in row order: 3, then 1 and 2.
    EXPECT_THAT(Goods(page), ElementsAre(2, 3, 1));
    EXPECT_THAT(Seen<UIShopNew>(),
                IsSupersetOf({"Pony", "6.5", "30", "205", "5",
                              "<color=#AE4949>You have this already.</color>", "1800", "4000"}));
    Press<UIShopNew>("Buy");
    Run();
    EXPECT_EQ(Coins(), 5000u - 1800);
    // The bought item is turned into a partner at once, so none of it stays in the backpack.
    EXPECT_EQ(Count(15005302), 0) << "it isn't a thing for long";
    EXPECT_TRUE(PlayerData::Of<PlayerPartners>().CheckHasPartnerByPKey(TableTool<RideList>::MakeFullID(201)));
    EXPECT_THAT(Goods(page), ElementsAre(3, 1, 2));
    EXPECT_THAT(Seen<UIShopNew>(), Contains("Big hen"));

    auto& animals = PlayerData::Of<PlayerPartners>().partners;
    // The donkey stands first and was only written into this list by the test. Without it, the
    // pony is what SetUpRide has to choose.
    animals.erase(animals.begin());  // the donkey was never bought
    PlayerRide::SetUpRide(true, true);
    Run();
    EXPECT_TRUE(profile.looks.Avatar.RideState);
    EXPECT_EQ(profile.looks.Avatar.RidePartnerId, TableTool<RideList>::MakeFullID(201) / 100);

    // Another day the animal is still there.
    Ivra::Call.GameNet_CloseConnect();
    Enter(account);
    // The partners are asked for again after the new login, so the pony has to come from what was
    // kept of the purchase.
    ZORProtocol::Send(Protocol::Outer::Information::ePacketId::Q_Partner);
    Update();
    EXPECT_TRUE(PlayerData::Of<PlayerPartners>().CheckHasPartnerByPKey(TableTool<RideList>::MakeFullID(201)));
}

TEST_F(ShopWindow, AGuildOpensItsGoodsFirst) {
    Shops("104,1780003,0,1\n107,1780006,3,2\n",
          "1,84000104,1,0;1,1,0;1,0,15001001,1\n2,84000107,1,0;1,1,0;1,4,15005002,1\n"
          "3,84000107,1,0;1,1,0;1,4,15005011,1\n");
    // The keys of neighbouring rows follow each other, so row 3 is the key of row 2 plus one. Each
    // is written into the unlock table with its price and guild level.
    const std::int32_t gift = TableTool<ShopList>::MakeFullID(2), seeds = gift + 1;
    SetTable<GuildShopUnlock>(
        fmt::format("Pkey,Coincount,UnlockShopId,UnlockGuildLevel\n1,500,{},2\n2,90,{},3\n", gift, seeds));
    auto& guild = PlayerData::Of<GuildData>();
    // Guild and membership have to be set before the window opens, or the guild's tab would be
    // refused.
    guild.PlayerGuild.GuildID = 7;
    guild.LoginSelfToMemberData(profile.PlayerId(), eGuildRank::President);
    UIShopNew& window = Open();
    // Gives the answer in its two parts: 15071 once for each unlocked key, then 15072 with the
    // result, guild level 2 and 600 in the guild's money.
    const auto tell = [](std::vector<std::uint32_t> goods, eErrorId result = eErrorId::Success) {
        for (const std::uint32_t key : goods)
            Tell(15071, Protocol::PktVariableHeader{1, 1}, key);
        Tell(15072, result, 2, 600u);
        Run(2);
    };

    const auto openPage = [&] {
        // Keeps the offline game from answering this request, so that only tell does.
        Do("silent Q_GetUnlockShopItem");
        UIManager::GetUI<UIShopNew>()->switchTab(1);
    };

    // The list can't be had: back to the page before. An answer that comes too late changes nothing.
    openPage();
    EXPECT_THAT(Seen<UIShopNew>(), Contains("One moment..."));
    tell({}, eErrorId::Fail);
    EXPECT_EQ(window.tabPanel().selectTabIndex, 0);
    EXPECT_THAT(Seen<UIShopNew>(), Contains("Theo's seeds"));
    openPage();
    // The window closes while the request is still open; the answer that follows must not bring it
    // back.
    UIManager::CloseUI<UIShopNew>();
    tell({});
    EXPECT_FALSE(UIManager::IsShow<UIShopNew>());

    Open();
    openPage();
    tell({static_cast<std::uint32_t>(seeds)});
    EXPECT_THAT(Seen<UIShopNew>(),
                IsSupersetOf({"The guild's shelf", "Guild level 2", "600", "Opens for 500"}));
    EXPECT_THAT(Seen<UIShopNew>(), Not(Contains("Buy")));
    // The gift needs guild level 2: at 1 it is refused, at exactly 2 it goes through.
    guild.PlayerGuild.GuildLevel = 1;
    Press<UIShopNew>("Unlock");
    EXPECT_THAT(Messages(), Contains("The guild's level is too low."));
    guild.PlayerGuild.GuildLevel = 2;
    Do("silent Q_UnlockShopItem");
    Press<UIShopNew>("Unlock");
    // The answer carries the money that is left, 600 - 500 = 100, and the guild's data takes that
    // number over.
    Tell(15069, eErrorId::Success, 100u);
    EXPECT_EQ(guild.PlayerGuild.GuildMoney, 100u);
    EXPECT_THAT(Seen<UIShopNew>(), Contains("Buy"));

    // Whoever turns out to have been sent away sees the page before.
    Tell(15069, eErrorId::Guild_Common_PlayerNotGuildMember, 0u);
    EXPECT_EQ(UIManager::GetUI<UIShopNew>()->tabPanel().selectTabIndex, 0);
}

}  // namespace
