// What the player asks for, with the game library that answers.

#include "data/rows/QuestsRows.h"
#include "events/PlayerEvents.h"
#include "player/CacheLoginData.h"
#include "player/OfflinePlayer.h"
#include "player/PlayerMoney.h"
#include "player/PlayerTest.h"
#include "player/items/ItemInformationManager.h"
#include "player/progress/ActionPoints.h"
#include "player/progress/PlayerTools.h"
#include "player/progress/ProfessionManager.h"
#include "player/unlock/UnlockService.h"
#include "protocol/PacketIds.h"
#include "protocol/records/MoveRecords.h"
#include "protocol/records/VillageRecords.h"
#include "protocol/records/social/FriendshipRecords.h"
#include "session/TimeComponent.h"
#include "session/ZORProtocol.h"
#include "states/VillageMessages.h"
#include "world/World.h"

namespace {

using namespace Protocol::Outer;
using Protocol::eCurrencyType;
using Protocol::eErrorId;
using Protocol::eItemType;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

// The script runs against the library's own account, so the events and the totals come from its
// answers. The same account is then left and entered again, to tell what was kept from what the
// client merely remembered.
TEST_F(OfflinePlayer, AScriptGivesAndTheClientFollows) {
    EXPECT_EQ(profile.data.Level, 5u);
    EXPECT_EQ(profile.locate.Type, Protocol::eLocateType::Village);
    EXPECT_FALSE(profile.looks.RoleName.Text().empty());
    ASSERT_EQ(Coins(), 5000u);

    // All four handlers write into one list, so the check below covers the order across events
    // too: money in the order of the commands, then experience before the levels it brings.
    std::vector<std::string> heard;
    ZOREvent::Register<OnStorageItemModified>(
        this, [&](const auto& event) { heard.push_back(fmt::format("{}", TextOf(event.StorageType))); });
    ZOREvent::Register<OnCoinChanged>(this, [&](const OnCoinChanged& event) {
        heard.push_back(fmt::format("{} -> {}", event.OldCoin, event.NewCoin));
    });
    ZOREvent::Register<OnExpChanged>(this, [&](const OnExpChanged& event) {
        heard.push_back(fmt::format("experience {}", event.NewExp));
    });
    ZOREvent::Register<OnLevelChanged>(
        this, [&](const OnLevelChanged& event) { heard.push_back(fmt::format("level {}", event.NewLevel)); });

    // Going from level 5 to 6 takes 540 and from 6 to 7 another 780. Of the 1340 given below, 1340
    // - 540 - 780 = 20 are left over, which is the experience reported at level 7.
    SetTable<LevelList>("Pkey,LevelExp\n5,540\n6,780\n7,1080\n");
    const std::int32_t full = FullStack(wheat);
    // The script takes the row's own key, 2001, while the counts are asked by full key. One more
    // than a full stack forces a second stack, yet the warehouse is reported as changed once, not
    // per stack.
    Do(fmt::format("additem 2001 {}", full + 1));
    EXPECT_EQ(Count(wheat), full + 1);
    EXPECT_EQ(std::ranges::count(items.GetStorageItems(eItemType::Warehouse, 0), wheat, &ItemData::PKeyItem),
              2)
        << "two stacks";
    Do("addmoney 0 250");
    // 5250 and two thousand million would be far over the limit, so the balance stops at
    // 100000000. The event carries the capped amount, not the one asked for.
    Do("addmoney 0 2000000000");
    Do("addexp 1340");
    EXPECT_THAT(heard, ElementsAre("Warehouse", "5000 -> 5250", "5250 -> 100000000", "experience 20",
                                   "level 6", "level 7"));

    // The amount is one stack more than the free places hold. It is refused as a whole instead of
    // filling what room there is, so the 30 from before stay 30.
    const int places = items.GetStorageRemainCount(eItemType::Warehouse);
    Do(fmt::format("additem 4001 {}", (places + 1) * FullStack(15004001)));
    EXPECT_EQ(Count(15004001), 30) << "there is no room for so many";
    // Neither row 77 nor currency 9 is known. Both commands must pass without taking a place in
    // the warehouse.
    Do("additem 77 1");
    Do("addmoney 9 5");
    EXPECT_EQ(items.GetStorageRemainCount(eItemType::Warehouse), places);

    // The connection is closed before another account enters. That account starts with its own
    // 5000 coins and no wheat, which shows that nothing of the first one is carried over by the
    // client or the library.
    Ivra::Call.GameNet_CloseConnect();
    Enter(account + 1);
    EXPECT_EQ(Coins(), 5000u) << "another account";
    EXPECT_EQ(Count(wheat), 0);
    Enter(account);
    EXPECT_EQ(Coins(), 100'000'000u) << "nothing is lost";
    EXPECT_EQ(Count(wheat), full + 1);
    EXPECT_EQ(profile.data.Level, 7u);
    EXPECT_EQ(profile.data.Exp, 20u);
}

// Requests are answered in the order in which they were sent, and the expected remains depend on
// it: 10 wheat less 4 sold less 5 thrown away leave 1, so the sale of 2 that follows is refused in
// full.
TEST_F(OfflinePlayer, ThingsAreSoldThrownAwayAndUsed) {
    std::vector<std::string> heard;
    ZOREvent::Register<OnSellItemSucceeded>(this, [&](const auto&) { heard.emplace_back("sold"); });
    ZOREvent::Register<OnUseItemSucceeded>(this, [&](const auto&) { heard.emplace_back("used"); });
    // The reward must already be in the storage when the event comes: "opened" is noted if the
    // count has reached what the drop promises, and "nothing" if the event ran ahead of the items.
    ZOREvent::Register<OnGetRandomPackReward>(this, [&](const OnGetRandomPackReward& event) {
        const auto drop = GameDataManager::GetData<DropList>(event.DropResult.Drops[0], Key::Full);
        heard.emplace_back(drop && Count(drop->DropItemId) >= drop->DropCount ? "opened" : "nothing");
    });
    // With a single row in the table there is just one thing to draw, so the result doesn't hang
    // on chance.
    SetTable<DropList>("Pkey,DropGroupId,DropItemId,DropCount,DropWeight\n1,1,15001001,5,60\n");
    SetTable<ItemPrice>("Pkey,ItemCoinSellPrice\n3,6\n");
    Do("additem 2001 10");
    ZORProtocol::Request_Q_Item_Sell(wheat, 4);
    ZORProtocol::Request_Q_Item_Drop(wheat, 5);
    ZORProtocol::Request_Q_Item_Sell(wheat, 2);
    Update();
    EXPECT_EQ(Count(wheat), 1) << "the last sale asked for more than there was";
    // One sale went through, 4 pieces at 6 coins each, so 24 coins come on top of the 5000. The
    // refused one pays nothing.
    EXPECT_EQ(Coins(), 5000u + 4 * 6);
    EXPECT_THAT(log, Contains("Net Error : 204004(PlayerItem_NotEnough)"));

    // Both values are read before anything is used, as the check further down compares the points
    // with their former number plus what the pie's row gives.
    const std::int32_t points = PlayerData::Of<ActionPoints>().ActionPt();
    const std::int32_t more = GameDataManager::GetData<Itemlist>(pie, Key::Full)->Variable01;
    ZORProtocol::Request_Q_Item_Use(giftBox);
    ZORProtocol::Request_Q_Item_Use(pie);
    ZORProtocol::Request_Q_Item_Use(wheat);
    Update();
    // Two sales and three uses were asked for, but one sale and two uses are reported. The pack's
    // content is told before the first "used".
    EXPECT_THAT(heard, ElementsAre("sold", "opened", "used", "used"));
    EXPECT_EQ(Count(giftBox), 1);
    EXPECT_EQ(Count(pie), 4);
    EXPECT_EQ(PlayerData::Of<ActionPoints>().ActionPt(), points + more);
    EXPECT_EQ(ProfessionManager::GetData(1)->Level, 1u);
    EXPECT_FALSE(ProfessionManager::GetData(5));

    ItemInformationManager* manager = ItemInformationManager::_instance();
    // The function takes its arguments and its result in one block of bytes: first the key, then
    // room for the count, which starts as 0. After the call the same block must hold the key
    // unchanged and 4 in place of the 0.
    auto asked = ZORProtocol::Bytes(pie, 0);
    (*NativeTable::Of<ItemInformationManager>().FindFunction("GetItemCountCS"))(*manager, asked.data());
    EXPECT_EQ(asked, ZORProtocol::Bytes(pie, 4));
}

/// Servers read whole records: what isn't as long as theirs is refused.
TEST_F(OfflinePlayer, AsksForThingsInTheServersRecords) {
    static std::vector<std::pair<std::int32_t, std::int32_t>> sent;  // number, bytes
    // The table of entry points is const for everyone else. The sender is swapped for one that
    // notes number and size and reports success, so these four requests never reach the library.
    // The old one is put back below, or later tests would send into the void.
    auto& send = const_cast<Ivra::EntryPoints&>(Ivra::Call).GameNet_SendNetMessage;
    const auto own = std::exchange(
        send, [](std::int32_t message, void*, std::int32_t size, NativeBool, NativeBool) -> NativeBool {
            sent.emplace_back(message, size);
            return true;
        });
    ZORProtocol::Request_Q_Item_Drop(wheat, 1);
    ZORProtocol::Request_Q_Item_Sell(wheat, 1);
    ZORProtocol::Request_Q_Item_Use(wheat);
    ZORProtocol::Request_Q_Decide(wheat, 1);
    send = own;
    using testing::Pair;
    // The sizes leave no room for padding: a key takes 4 bytes, an amount 2 and a choice 1.
    // Dropping and selling thus make 6, using 4 and deciding 5. A field widened to 32 bits or an
    // aligned struct would show up here.
    EXPECT_THAT(sent, ElementsAre(Pair(8201, 6), Pair(8203, 6), Pair(8205, 4), Pair(12802, 5)));
}

// Four tries in a row give four different results: the second step fails as the first isn't done,
// the first succeeds, the first again is already done, and the second now fails for the player's
// level.
TEST_F(OfflinePlayer, AStepIsUnlockedForItsPrice) {
    constexpr std::int32_t first = 39000200, second = 39000201;
    const int places = items.GetStorageSize(eItemType::Warehouse);
    for (const std::int32_t step : {second, first, first, second}) {
        ZORProtocol::Request_Q_Unlock(step);
        Update();
    }
    // Asked for the first step, the progress names the next one still to be unlocked. Places,
    // coins and items changed once: 10 more places, 200 coins and 8 pieces less, so the three
    // refusals cost nothing.
    EXPECT_EQ(UnlockService::GetNowUnlockProgress(first), second);
    EXPECT_EQ(items.GetStorageSize(eItemType::Warehouse), places + 10);
    EXPECT_EQ(Coins(), 4800u);
    EXPECT_EQ(Count(15004001), 22);
    EXPECT_THAT(log, Contains("Net Error : 601004(Unlock_FrontFailed)"));
    EXPECT_THAT(log, Contains("Net Error : 601003(Unlock_AlreadyDone)"));
    EXPECT_THAT(log, Contains("Net Error : 601005(Unlock_LevelNotEnough)"));
    // Entering again drops what the client knew, so this reads what the account has kept.
    Enter(account);
    EXPECT_TRUE(UnlockService::IsUnlock(first));
    EXPECT_FALSE(UnlockService::IsUnlock(second));

    // Just one quest exists. The first row asks for it and is refused while it isn't done; the
    // second asks for the number after it, which has no row and therefore holds nothing back.
    SetTable<QuestList>("Pkey,QuestFlag\n1,7\n");
    const std::int32_t quest = TableTool<QuestList>::MakeFullID(1);
    SetTable<UnlockResourseList>(fmt::format("Pkey,UnlockFlag,Quest\n1,5,{}\n2,6,{}\n", quest, quest + 1));
    ZORProtocol::Request_Q_Unlock(39000001);
    ZORProtocol::Request_Q_Unlock(39000002);
    Update();
    EXPECT_FALSE(UnlockService::IsUnlock(39000001));
    EXPECT_TRUE(UnlockService::IsUnlock(39000002)) << "it asks for a quest that there isn't";
    EXPECT_THAT(log, Contains("Net Error : 601006(Unlock_QuestFailed)"));
}

// Four prices each fail at one part while the other parts could be paid. If anything were taken
// before the whole price is checked, the amounts would differ from those at the start.
TEST_F(OfflinePlayer, AWholePriceIsPaidOrNothingOfIt) {
    constexpr std::int32_t seeds = 15001001, others = 15001002;
    // Against 20 and 10 items, 5000 coins and 100 diamonds, the first four rows ask too much by 11
    // over 10, 12 + 12 over 20, 3000 + 3000 over 5000 and 101 over 100. Parts that name the same
    // thing must be added up before they are compared.
    SetTable<UnlockResourseList>(
        "Pkey,UnlockFlag,Coin,CurencyVariable01,CurencyVariable02,Item01,Item02\n"
        "1,1,100,0,0,15001001;5,15001002;11\n"        // a thing is missing
        "2,2,100,0,0,15001001;12,1001;12\n"           // the same thing twice, by either key
        "3,3,3000,0,3000,15001001;5,\n"               // the same money twice
        "4,4,100,1,101,15001001;5,\n"                 // diamonds are missing
        "5,5,4000,1,100,15001001;10,15001001;10\n");  // all that there is
    // A reference, so that the lambda sees the amounts after each answer and not those of the
    // start.
    const auto& money = PlayerData::Of<PlayerMoney>().currency;
    const auto has = [&] { return std::tuple(Count(seeds), Count(others), money.Coin, money.Cash); };
    const auto before = has();
    // The rows above are made for exactly these amounts. With others the refusals would prove
    // nothing, so the test stops here.
    ASSERT_EQ(before, std::tuple(20, 10, 5000u, 100u));
    for (std::int32_t step = 39000001; step < 39000005; ++step) {
        ZORProtocol::Request_Q_Unlock(step);
        Update();
        EXPECT_EQ(has(), before) << step;
        EXPECT_FALSE(UnlockService::IsUnlock(step)) << step;
    }
    ZORProtocol::Request_Q_Unlock(39000005);
    Update();
    // The last price equals what there is: 10 + 10 of 20 seeds, 4000 of 5000 coins and all 100
    // diamonds. Having just enough is enough.
    EXPECT_EQ(has(), std::tuple(0, 10, 1000u, 0u));
    EXPECT_TRUE(UnlockService::IsUnlock(39000005));
}

TEST_F(OfflinePlayer, APackLetsChoose) {
    SetTable<Itemlist>(
        "Pkey,ItemDepositType,ItemMaxStack,TransformType,Variable01,Variable02,ItemCanUse\n"
        "1,1,9,8,2,0,1\n"          // lets choose
        "2,1,9,0,0,0,0\n"          // a seed
        "3,1,9,18,2,70,1\n"        // practice in fishing
        "4,1,9,20,5,0,1\n"         // places for the backpack
        "6,1,9,19,26000001,0,1\n"  // a better plough
        "5,1,9,6,1,0,1\n");        // clothes: nobody knows yet what to do with them
    // The pack's Variable01 leads to group 2. Choice 1 draws from drop group 7, whose item
    // 15000009 has no row above, and choice 3 from group 8, which gives 3 seeds. Choice 2 has no
    // group.
    SetTable<TreasureboxList>("Pkey,TreasueboxType,TreasureboxGroup,DropGroup01,DropGroup03\n2,2,2,7,8\n");
    SetTable<DropList>("Pkey,DropGroupId,DropItemId,DropCount\n1,7,15000009,1\n2,8,15000002,3\n");
    // The practice gives 70 experience to profession 2: past the 50 of level 2, short of the 100
    // of level 3.
    SetTable<TalentLevel>("Pkey,Talentid,Talentlv,Talentexp\n2001,2,2,50\n2002,2,3,100\n");
    for (int item = 1; item <= 6; ++item)
        Do(fmt::format("additem {} 2", item));

    int chosen = 0;
    ZOREvent::Register<OnUseSelectPackResult>(this, [&](const auto&) { ++chosen; });
    for (const std::uint8_t choice : {0, 1, 2, 5, 3})  // only the last is in the pack
        ZORProtocol::Request_Q_Decide(15000001, choice);
    // A seed isn't a pack, so this must change nothing. Of six decisions one succeeds, which takes
    // one pack of 2 and adds 3 seeds to the 2 there.
    ZORProtocol::Request_Q_Decide(15000002, 1);
    Update();
    EXPECT_EQ(chosen, 1);
    EXPECT_EQ(Count(15000001), 1);
    EXPECT_EQ(Count(15000002), 5);

    std::uint32_t level = 0;
    ZOREvent::Register<OnProfessionLevelChanged>(this, [&](const auto& event) { level = event.NewLevel; });
    for (const std::int32_t item : {15000003, 15000004, 15000006, 15000005})
        ZORProtocol::Request_Q_Item_Use(item);
    Update();
    EXPECT_EQ(level, 2u);
    // A profession keeps its whole experience, 70, when its level rises. The player's own, in
    // contrast, keeps just the rest beyond the level.
    EXPECT_EQ(ProfessionManager::GetData(2)->Exp, 70u);
    EXPECT_EQ(items.Of(eItemType::Backpack).GetStorageSize(), 65);
    // The client's tools are emptied first, so level 2 can come only from the answer to this
    // question and not from what the use left behind.
    PlayerData::Of<PlayerTools>() = {};
    ZORProtocol::Send(Information::ePacketId::Q_Tool);
    Update();
    EXPECT_EQ(PlayerData::Of<PlayerTools>().GetToolLevel(26000001), 2);
    EXPECT_EQ(Count(15000005), 2) << "what can't be used stays";
}

// The place is sent as two numbers, across and along the ground. On the way back they become x and
// z, with a height of 0.
TEST_F(OfflinePlayer, ComesBackToTheSamePlace) {
    ZORProtocol::Send(8401, Action::Q_PlayerMove{{12.5f, -7}, 1});
    Update();
    Enter(account);
    ZORProtocol::Q_EnterVillage(profile.village.VillageId);
    Update();
    EXPECT_EQ(CacheLoginData::playerPos, Vector3(12.5f, 0, -7));
    // This is static and would outlive the test.
    CacheLoginData::VillageOwnerId = 0;  // the next test is at home
}

// Outside of Ask, because the library takes a plain function pointer, which can't carry a lambda's
// captures. What is stored here refers to Ask's local variables and must not be called once Ask
// has returned.
std::function<void(std::int32_t message, const void* buffer)> hear;

/// What the library answers to a question that the client doesn't ask yet.
template <class Answer, class... T>
Answer Ask(std::int32_t question, const T&... values) {
    Answer answer;
    hear = [&](std::int32_t message, const void* buffer) {
        // An answer bears the number after its question, so 13007 is answered by 13008. Other
        // messages that come in the same update are passed over.
        if (message == question + 1) answer = Unpacked<Answer>(buffer);
    };
    Ivra::Call.GameNet_RegisterMessageHandlerCallback(
        [](std::int32_t message, void* buffer) { hear(message, buffer); });
    // The handler must be in place before the question goes out, and a single update is enough to
    // bring the answer.
    ZORProtocol::Send(question, values...);
    Ivra::Call.Ivra_Update(0.1f);
    // Gives the messages back to the client before the answer's variable goes out of scope.
    // Without it the client would stay deaf and the next message would write into a dead local.
    SysPluginNet::Sys_RegisterMessageHandlerCallback();
    return answer;
}

TEST_F(OfflinePlayer, LikesTheNeighbourAndIsVisited) {
    using namespace Friendship;
    constexpr std::uint32_t neighbour = 900001;
    // The neighbour's total is asked first and the like is checked as one more, so no particular
    // number is expected.
    const std::uint32_t before = Ask<A_QueryTotalLikePushNum>(13007, neighbour).Total;
    EXPECT_EQ(Ask<A_LikePushPlayer>(13003, neighbour).Total, before + 1);
    EXPECT_EQ(Ask<A_LikePushPlayer>(13003, neighbour).Res, eErrorId::Friendship_LikePushNum) << "once a day";
    EXPECT_EQ(Ask<A_LikePushPlayer>(13003, neighbour + 1).Res, eErrorId::Friendship_NoTarget);
    const Ref<World> world = Object::Create("world")->Add<World>();
    Update();
    Do("neighbour");
    Enter(account);
    const auto likes = Ask<A_QueryLikePush>(13001);
    // These lists have a fixed length and are filled from the front. A 0 after the one neighbour
    // shows that nobody is entered twice.
    EXPECT_EQ(likes.TodayAtk[0], neighbour);
    EXPECT_EQ(likes.Atk[0], neighbour);
    EXPECT_EQ(likes.Atk[1], 0u);
    const auto visitors = Ask<Village::A_VillageVisitorList>(8622).VisitorDatas;
    EXPECT_EQ(visitors[0].Visitor, neighbour);
    EXPECT_EQ(visitors[1].Visitor, 0u);
    const auto help = Ask<A_QueryHelpActionNum>(13005, neighbour);
    EXPECT_EQ(help.HelpActionNum[3].Type, Protocol::eHelpActionType::Collect);
    EXPECT_EQ(help.HelpActionNum[3].LaveNum, 5);
    // The reset is told in seconds, while the server time is in milliseconds and has to be divided
    // first.
    EXPECT_GT(help.NextResetTime, TimeComponent::GetServerTime() / 1000);
    world->object->Destroy();
    Frame::Run(0.1, false);
}

}  // namespace
