// What the server says of the player, and what the player asks for: first the messages alone, then with the
// game library that answers them.

#include "activities/LoginEventService.h"
#include "avatar/PlayerClothes.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/QuestsRows.h"
#include "events/PartnerEvents.h"
#include "events/PlayerEvents.h"
#include "player/CacheLoginData.h"
#include "player/OfflinePlayer.h"
#include "player/PlayerMoney.h"
#include "player/PlayerPartners.h"
#include "player/PlayerProfile.h"
#include "player/PlayerRequests.h"
#include "player/PlayerTest.h"
#include "player/cards/MeishiManager.h"
#include "player/items/ItemInformationManager.h"
#include "player/progress/ActionPoints.h"
#include "player/progress/FixedEvents.h"
#include "player/progress/PlayerBuffs.h"
#include "player/progress/PlayerTools.h"
#include "player/progress/ProfessionManager.h"
#include "player/reward/RareRewards.h"
#include "player/unlock/UnlockService.h"
#include "protocol/PacketIds.h"
#include "protocol/records/ItemRecords.h"
#include "protocol/records/MoveRecords.h"
#include "protocol/records/ProgressRecords.h"
#include "protocol/records/VillageRecords.h"
#include "protocol/records/social/FriendshipRecords.h"
#include "session/TimeComponent.h"
#include "session/ZORProtocol.h"
#include "states/VillageMessages.h"
#include "ui/badges/RedPointKinds.h"
#include "world/World.h"

static void PrintTo(const ItemData& item, std::ostream* out) {
    *out << item.PKeyItem << "x" << item.Num;
}

namespace {

using namespace Protocol::Outer;
using Protocol::eCurrencyType;
using Protocol::eErrorId;
using Protocol::eItemType;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

/// As if the server had sent it. What is read beyond its end is an error of the sanitizer.
template <class Number, class... T>
void Receive(Number message, const T&... values) {
    const auto bytes = ZORProtocol::Bytes(values...);
    MessageTable::Dispatch(static_cast<std::int32_t>(message), bytes.data());
}

class PlayerMessages : public PlayerTest {
protected:
    template <class Event>
    void Listen(const char* name) {
        ZOREvent::Register<Event>(this, [this, name](const Event&) { heard.emplace_back(name); });
    }

    PlayerProfile& profile = PlayerData::Of<PlayerProfile>();
    std::vector<std::string> heard;
};

TEST_F(PlayerMessages, ARefusedAnswerLeavesWhatIsKnown) {
    auto& money = PlayerData::Of<PlayerMoney>();
    const Protocol::Data::PlayerCurrency rich{.Coin = 700, .WhiteGem = 3};
    Receive(Information::ePacketId::A_Currency, eErrorId::Success, rich);
    Receive(Information::ePacketId::A_Currency, eErrorId::PlayerCurrency_Null,
            Protocol::Data::PlayerCurrency());
    EXPECT_EQ(money.currency.Coin, 700u);
    EXPECT_EQ(money.currency.WhiteGem, 3u);
    Receive(Information::ePacketId::A_PlayerData, eErrorId::Success,
            Protocol::Data::PlayerData{.PlayerId = 9});
    EXPECT_THAT(TakeLog(), Contains("Player ID : 9"));
    Receive(Information::ePacketId::A_PlayerData, eErrorId::PlayerItem_Null, Protocol::Data::PlayerData());
    EXPECT_EQ(profile.PlayerId(), 9u);

    Receive(Information::ePacketId::A_Item, ItemInformation{eErrorId::Success, eItemType::Warehouse, 70, 1});
    Receive(Information::ePacketId::A_Item,
            ItemInformation{eErrorId::PlayerItem_Null, eItemType::Warehouse, 5, 1});
    EXPECT_EQ(items.GetStorageSize(eItemType::Warehouse), 70);

    auto& buffs = PlayerData::Of<PlayerBuffs>();
    Buff::A_BuffInfo bonuses;
    bonuses.buffData[3] = {6, 1};
    bonuses.buffData[7] = {6, 2};
    Receive(Buff::ePacketId::A_BuffInfo, bonuses);
    EXPECT_EQ(buffs.GetBuffIntValue(eBuffType::Buff_TradeTeamNum), 2);
    Receive(Buff::ePacketId::A_BuffInfo, Buff::A_BuffInfo{eErrorId::PlayerItem_Null});
    EXPECT_EQ(buffs.GetBuffIntValue(eBuffType::Buff_TradeTeamNum), 2);
    Receive(Buff::ePacketId::A_BuffInfo, Buff::A_BuffInfo());
    EXPECT_EQ(buffs.GetBuffIntValue(eBuffType::Buff_TradeTeamNum), 0);

    using Protocol::eFixedEvent;
    Receive(FixedEvent::ePacketId::A_FixedEvent,
            FixedEvent::A_FixedEvent{eErrorId::PlayerFixedEvent_NotFound, eFixedEvent::DailyQuest, 5});
    EXPECT_EQ(PlayerData::Of<FixedEvents>().GetFixedEventData(eFixedEvent::DailyQuest), 0u);
}

TEST_F(PlayerMessages, NobodyComesInAsAStranger) {
    const auto refused = [this](auto answer, const auto& record) {
        TakeLog();
        Receive(answer, eErrorId::PlayerItem_Null, record);
        return testing::Value(log, Contains(testing::HasSubstr("Resp_OnDisconnect")));  // with nobody to ask
    };
    using enum Information::ePacketId;
    EXPECT_TRUE(refused(A_PlayerData, Protocol::Data::PlayerData()));
    EXPECT_TRUE(refused(A_Locate, Protocol::Data::PlayerLocate()));
    EXPECT_TRUE(refused(A_Currency, Protocol::Data::PlayerCurrency()));
    EXPECT_FALSE(refused(A_Looks, Protocol::Data::PlayerLooks()));
    Receive(A_Currency, eErrorId::Success, Protocol::Data::PlayerCurrency());
    EXPECT_FALSE(refused(A_Currency, Protocol::Data::PlayerCurrency())) << "what is known will do";
}

TEST_F(PlayerMessages, WhatIsOnShowHearsOfTheRecordsAfterAReconnect) {
    using enum Information::ePacketId;
    const auto enter = [](std::uint32_t level, std::uint32_t coins, const char* name) {
        Receive(A_PlayerData, eErrorId::Success, Protocol::Data::PlayerData{.PlayerId = 9, .Level = level});
        Receive(A_Currency, eErrorId::Success, Protocol::Data::PlayerCurrency{.Coin = coins, .Cash = 3});
        Receive(A_Looks, eErrorId::Success, Protocol::Data::PlayerLooks{.RoleName = FixedText<33>(name)});
    };
    enter(5, 700, "Ann");
    Listen<OnLevelChanged>("level");
    Listen<OnExpChanged>("experience");
    Listen<OnCoinChanged>("coins");
    Listen<OnCashChanged>("cash");
    Listen<OnRoleNameChanged>("name");
    enter(5, 700, "Ann");
    EXPECT_THAT(heard, IsEmpty());
    enter(6, 650, "Bea");
    EXPECT_THAT(heard, ElementsAre("level", "coins", "name"));

    auto& tools = PlayerData::Of<PlayerTools>();
    tools.SetToolLevel(26000001, 4);
    Receive(A_ToolList, Protocol::PktVariableHeader{1, 1}, Protocol::Data::PlayerTool{26000002, 3});
    EXPECT_EQ(tools.GetToolLevel(26000001), 1) << "the list is all there is";
    EXPECT_EQ(tools.GetToolLevel(26000002), 3);
}

TEST_F(PlayerMessages, ListsOfItemsComeInParts) {
    const auto part = [](eItemType type, std::uint16_t finish, auto... things) {
        Receive(Information::ePacketId::A_ItemList,
                Information::A_ItemList{type, {finish, static_cast<std::uint16_t>(sizeof...(things))}},
                things...);
    };
    const auto backpack = [&] { return items.GetServerAllItem(eItemType::Backpack); };
    part(eItemType::Backpack, 0, ItemData{wheat, 1}, ItemData{bag, 2});
    part(eItemType::Warehouse, 1, ItemData{ticket, 1});
    part(eItemType::Backpack, 0);
    part(eItemType::Backpack, 1, ItemData{token, 3});
    EXPECT_THAT(backpack(), ElementsAre(ItemData{wheat, 1}, ItemData{bag, 2}, ItemData{token, 3}));
    EXPECT_THAT(items.GetServerAllItem(eItemType::Warehouse), ElementsAre(ItemData{ticket, 1}));

    part(eItemType::Backpack, 0, ItemData{wheat, 9});
    MessageTable::BeginConnection();  // the rest of that list will never come
    part(eItemType::Backpack, 1, ItemData{wheat, 4});
    EXPECT_THAT(backpack(), ElementsAre(ItemData{wheat, 4}));
    Listen<OnStorageItemModified>("changed");
    part(eItemType::Backpack, 1);
    EXPECT_THAT(backpack(), IsEmpty());
    EXPECT_THAT(heard, ElementsAre("changed"));
}

TEST_F(PlayerMessages, AnItemsNewCountMayBeWorthShowing) {
    SetTable<Itemlist>(
        "Pkey,ItemDepositType,ItemMaxStack,ItemRarity,AutoUse,TransformType,Variable01\n"
        "1,1,10,1,0,0,0\n2,1,10,1,1,0,0\n3,1,10,0,0,6,76000005\n");
    RedPointItem::OnLogout();
    auto& rare = PlayerData::Of<RareRewards>();
    const struct {
        std::int32_t key;
        std::uint16_t count;
        int queued;
    } cases[] = {{15000001, 5, 1}, {15000001, 3, 0}, {15000002, 5, 0}, {15000003, 5, 0}, {15000099, 5, 0}};
    for (const auto& [key, count, queued] : cases) {
        Receive(Refresh::ePacketId::N_RefreshItem, key, count);
        EXPECT_EQ(rare.NowRareRewardQueueCount(), queued) << key;
        if (queued > 0) {
            EXPECT_EQ(rare.SendRareRewardToShow()->Num, 5);
        }
    }
    EXPECT_EQ(items.GetSingleStorageItem(15000001).Num, 3);
    EXPECT_FALSE(items.HasItem(15000099));
    const auto isNew = [](std::int32_t item) {
        RedPointManager::Instance()->ProcessChangedRedPoints();
        return RedPointItem::GetStatusForCall(item);
    };
    EXPECT_TRUE(isNew(15000001)) << "some are still there";
    EXPECT_FALSE(isNew(15000002)) << "it is used at once";
    Receive(Refresh::ePacketId::N_RefreshItem, 15000001, std::uint16_t{0});
    EXPECT_FALSE(isNew(15000001));

    Listen<OnWardrobeChanged>("wardrobe");
    Listen<OnUseItemSucceeded>("used");
    Listen<OnSellItemSucceeded>("sold");
    Receive(Item::ePacketId::A_Use, eErrorId::Success, 15000003);
    Receive(Item::ePacketId::A_Use, eErrorId::Success, 15000099);
    Receive(Item::ePacketId::A_Use, eErrorId::PlayerItem_Unusable, 15000003);
    Receive(Item::ePacketId::A_Sell, eErrorId::PlayerItem_NotEnough);
    EXPECT_THAT(heard, ElementsAre("wardrobe", "used", "used"));
    EXPECT_TRUE(PlayerData::Of<PlayerClothes>().HaveCloth(5));
}

TEST_F(PlayerMessages, NoticesChangeWhatThePlayerIs) {
    Listen<OnLevelChanged>("level");
    Listen<OnRoleNameChanged>("name");
    Listen<OnAvatarChanged>("looks");
    Listen<OnPlayerPartnerRefresh>("partner");
    Listen<OnUpdateRentData>("rent");
    Listen<OnFeatureUnlockFailed>("refused");
    Listen<OnFeatureUnlockSucceed>("unlocked");
    const auto hears = [this](auto... names) {
        EXPECT_THAT(std::exchange(heard, {}), ElementsAre(names...));
    };

    Receive(Refresh::ePacketId::N_RefreshPlayerLevel, 3u);
    Receive(Refresh::ePacketId::N_RefreshPlayerLevel, 3u);
    hears("level", "level");

    MeishiManager::Instance().Reset();
    Receive(Refresh::ePacketId::N_RefreshRoleName, FixedText<33>("Ann"));
    EXPECT_EQ(MeishiManager::Instance().GetMeishiInCache(0).RoleName.Text(), "") << "nobody is known yet";
    profile.data.PlayerId = 9;
    FixedText<33> endless;
    endless.bytes.fill('a');
    Receive(Refresh::ePacketId::N_RefreshRoleName, endless);
    EXPECT_EQ(profile.looks.RoleName.Text().size(), 33u);
    EXPECT_EQ(MeishiManager::Instance().GetMeishiInCache(9).PlayerId, 0u) << "no card comes from a name";
    Meishi::MeishiGeneric card;
    card.PlayerId = 9;
    card.PlayerLevel = 4;
    MeishiManager::Instance().SetMeishiCache(card);
    Receive(Refresh::ePacketId::N_RefreshRoleName, FixedText<33>("Ann"));
    card = MeishiManager::Instance().GetMeishiInCache(9);
    EXPECT_EQ(card.RoleName.Text(), "Ann");
    EXPECT_EQ(card.PlayerLevel, 4u);
    hears("name", "name", "name");

    Receive(Refresh::ePacketId::N_RefreshStyleData, std::array<std::int32_t, 12>{1, 2});
    Receive(Refresh::ePacketId::N_RefreshRide, 380001, 25000007, Bool8(true));
    Receive(Refresh::ePacketId::N_RefreshFishingRod, 77);
    EXPECT_EQ(profile.looks.Avatar.StyleData[1], 2);
    EXPECT_TRUE(profile.looks.Avatar.RideState);
    EXPECT_EQ(profile.looks.Avatar.FishingRodPKey, 77);
    hears("looks", "looks");

    using enum Protocol::ePartnerUpdate;
    const auto& partners = PlayerData::Of<PlayerPartners>();
    Protocol::Data::PartnerData dog{.PartnerId = 1110001};
    Receive(Refresh::ePacketId::N_RefreshPartner, Add, dog);
    dog.Level = 2;
    Receive(Refresh::ePacketId::N_RefreshPartner, Add, dog);
    ASSERT_EQ(partners.partners.size(), 1u);
    EXPECT_EQ(partners.partners[0].Level, 2u);
    Receive(Refresh::ePacketId::N_RefreshPartner, Del, dog);
    Receive(Refresh::ePacketId::N_RefreshPartner, Del, dog);
    EXPECT_THAT(partners.partners, IsEmpty());
    hears("partner", "partner", "partner");

    const Protocol::Data::RentData horse{Protocol::eRentType::Ride, 4, 1000};
    Receive(Refresh::ePacketId::N_RefreshRent, Protocol::eRentUpdate::Add, horse);
    Receive(Refresh::ePacketId::N_RefreshRent, Protocol::eRentUpdate{2}, horse);
    EXPECT_EQ(partners.HaveRentData(Protocol::eRentType::Ride, 4), 1000u);
    hears("rent", "rent");

    Receive(Unlock::ePacketId::A_Unlock, eErrorId::Unlock_LevelNotEnough, 39000200);
    Receive(Unlock::ePacketId::A_Unlock, eErrorId::Success, 39000200);
    hears("refused", "unlocked");

    using Protocol::eTurnOnFeatureType;
    Receive(Refresh::ePacketId::N_TurnOnFeatureFlag, eTurnOnFeatureType::DailyCheckIn, true);
    EXPECT_TRUE(LoginEventService::CheckFlag(eTurnOnFeatureType::DailyCheckIn));
    EXPECT_FALSE(LoginEventService::CheckFlag(eTurnOnFeatureType::PersonalCheckIn));
    Receive(Refresh::ePacketId::N_TurnOnFeatureFlag, eTurnOnFeatureType::DailyCheckIn, false);
    EXPECT_FALSE(LoginEventService::CheckFlag(eTurnOnFeatureType::DailyCheckIn));
}

TEST_F(OfflinePlayer, AScriptGivesAndTheClientFollows) {
    EXPECT_EQ(profile.data.Level, 5u);
    EXPECT_EQ(profile.locate.Type, Protocol::eLocateType::Village);
    EXPECT_FALSE(profile.looks.RoleName.Text().empty());
    ASSERT_EQ(Coins(), 5000u);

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

    SetTable<LevelList>("Pkey,LevelExp\n5,540\n6,780\n7,1080\n");
    const std::int32_t full = FullStack(wheat);
    Do(fmt::format("additem 2001 {}", full + 1));
    EXPECT_EQ(Count(wheat), full + 1);
    EXPECT_EQ(std::ranges::count(items.GetStorageItems(eItemType::Warehouse, 0), wheat, &ItemData::PKeyItem),
              2)
        << "two stacks";
    Do("addmoney 0 250");
    Do("addmoney 0 2000000000");
    Do("addexp 1340");
    EXPECT_THAT(heard, ElementsAre("Warehouse", "5000 -> 5250", "5250 -> 100000000", "experience 20",
                                   "level 6", "level 7"));

    const int places = items.GetStorageRemainCount(eItemType::Warehouse);
    Do(fmt::format("additem 4001 {}", (places + 1) * FullStack(15004001)));
    EXPECT_EQ(Count(15004001), 30) << "there is no room for so many";
    Do("additem 77 1");
    Do("addmoney 9 5");
    EXPECT_EQ(items.GetStorageRemainCount(eItemType::Warehouse), places);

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

TEST_F(OfflinePlayer, ThingsAreSoldThrownAwayAndUsed) {
    std::vector<std::string> heard;
    ZOREvent::Register<OnSellItemSucceeded>(this, [&](const auto&) { heard.emplace_back("sold"); });
    ZOREvent::Register<OnUseItemSucceeded>(this, [&](const auto&) { heard.emplace_back("used"); });
    ZOREvent::Register<OnGetRandomPackReward>(this, [&](const OnGetRandomPackReward& event) {
        const auto drop = GameDataManager::GetData<DropList>(event.DropResult.Drops[0], Key::Full);
        heard.emplace_back(drop && Count(drop->DropItemId) >= drop->DropCount ? "opened" : "nothing");
    });
    SetTable<DropList>("Pkey,DropGroupId,DropItemId,DropCount,DropWeight\n1,1,15001001,5,60\n");
    SetTable<ItemPrice>("Pkey,ItemCoinSellPrice\n3,6\n");
    Do("additem 2001 10");
    ZORProtocol::Request_Q_Item_Sell(wheat, 4);
    ZORProtocol::Request_Q_Item_Drop(wheat, 5);
    ZORProtocol::Request_Q_Item_Sell(wheat, 2);
    Update();
    EXPECT_EQ(Count(wheat), 1) << "the last sale asked for more than there was";
    EXPECT_EQ(Coins(), 5000u + 4 * 6);
    EXPECT_THAT(log, Contains("Net Error : 204004(PlayerItem_NotEnough)"));

    const std::int32_t points = PlayerData::Of<ActionPoints>().ActionPt();
    const std::int32_t more = GameDataManager::GetData<Itemlist>(pie, Key::Full)->Variable01;
    ZORProtocol::Request_Q_Item_Use(giftBox);
    ZORProtocol::Request_Q_Item_Use(pie);
    ZORProtocol::Request_Q_Item_Use(wheat);
    Update();
    EXPECT_THAT(heard, ElementsAre("sold", "opened", "used", "used"));
    EXPECT_EQ(Count(giftBox), 1);
    EXPECT_EQ(Count(pie), 4);
    EXPECT_EQ(PlayerData::Of<ActionPoints>().ActionPt(), points + more);
    EXPECT_EQ(ProfessionManager::GetData(1)->Level, 1u);
    EXPECT_FALSE(ProfessionManager::GetData(5));

    ItemInformationManager* manager = ItemInformationManager::_instance();
    auto asked = ZORProtocol::Bytes(pie, 0);
    (*NativeTable::Of<ItemInformationManager>().FindFunction("GetItemCountCS"))(*manager, asked.data());
    EXPECT_EQ(asked, ZORProtocol::Bytes(pie, 4));
}

TEST_F(OfflinePlayer, AStepIsUnlockedForItsPrice) {
    constexpr std::int32_t first = 39000200, second = 39000201;
    const int places = items.GetStorageSize(eItemType::Warehouse);
    ZORProtocol::Request_Q_Unlock(second);
    ZORProtocol::Request_Q_Unlock(first);
    ZORProtocol::Request_Q_Unlock(first);
    ZORProtocol::Request_Q_Unlock(second);
    Update();
    EXPECT_EQ(UnlockService::GetNowUnlockProgress(first), second);
    EXPECT_EQ(items.GetStorageSize(eItemType::Warehouse), places + 10);
    EXPECT_EQ(Coins(), 4800u);
    EXPECT_EQ(Count(15001001), 10);
    EXPECT_THAT(log, Contains("Net Error : 601004(Unlock_FrontFailed)"));
    EXPECT_THAT(log, Contains("Net Error : 601003(Unlock_AlreadyDone)"));
    EXPECT_THAT(log, Contains("Net Error : 601005(Unlock_LevelNotEnough)"));
    Enter(account);
    EXPECT_TRUE(UnlockService::IsUnlock(first));
    EXPECT_FALSE(UnlockService::IsUnlock(second));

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

TEST_F(OfflinePlayer, AWholePriceIsPaidOrNothingOfIt) {
    constexpr std::int32_t seeds = 15001001, others = 15001002;
    SetTable<UnlockResourseList>(
        "Pkey,UnlockFlag,Coin,CurencyVariable01,CurencyVariable02,Item01,Item02\n"
        "1,1,100,0,0,15001001;5,15001002;11\n"        // a thing is missing
        "2,2,100,0,0,15001001;12,1001;12\n"           // the same thing twice, by either key
        "3,3,3000,0,3000,15001001;5,\n"               // the same money twice
        "4,4,100,1,101,15001001;5,\n"                 // diamonds are missing
        "5,5,4000,1,100,15001001;10,15001001;10\n");  // all that there is
    const auto& money = PlayerData::Of<PlayerMoney>().currency;
    const auto has = [&] { return std::tuple(Count(seeds), Count(others), money.Coin, money.Cash); };
    const auto before = has();
    ASSERT_EQ(before, std::tuple(20, 10, 5000u, 100u));
    for (std::int32_t step = 39000001; step < 39000005; ++step) {
        ZORProtocol::Request_Q_Unlock(step);
        Update();
        EXPECT_EQ(has(), before) << step;
        EXPECT_FALSE(UnlockService::IsUnlock(step)) << step;
    }
    ZORProtocol::Request_Q_Unlock(39000005);
    Update();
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
    SetTable<TreasureboxList>("Pkey,TreasueboxType,TreasureboxGroup,DropGroup01,DropGroup03\n2,2,2,7,8\n");
    SetTable<DropList>("Pkey,DropGroupId,DropItemId,DropCount\n1,7,15000009,1\n2,8,15000002,3\n");
    SetTable<TalentLevel>("Pkey,Talentid,Talentlv,Talentexp\n2001,2,2,50\n2002,2,3,100\n");
    for (int item = 1; item <= 6; ++item)
        Do(fmt::format("additem {} 2", item));

    int chosen = 0;
    ZOREvent::Register<OnUseSelectPackResult>(this, [&](const auto&) { ++chosen; });
    for (const std::uint8_t choice : {0, 1, 2, 5, 3})  // only the last is in the pack
        ZORProtocol::Request_Q_Decide(15000001, choice);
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
    EXPECT_EQ(ProfessionManager::GetData(2)->Exp, 70u);
    EXPECT_EQ(items.Of(eItemType::Backpack).GetStorageSize(), 65);
    PlayerData::Of<PlayerTools>() = {};
    ZORProtocol::Send(Information::ePacketId::Q_Tool);
    Update();
    EXPECT_EQ(PlayerData::Of<PlayerTools>().GetToolLevel(26000001), 2);
    EXPECT_EQ(Count(15000005), 2) << "what can't be used stays";
}

TEST_F(OfflinePlayer, ComesBackToTheSamePlace) {
    ZORProtocol::Send(8401, Action::Q_PlayerMove{{12.5f, -7}, 1});
    Update();
    Enter(account);
    ZORProtocol::Q_EnterVillage(profile.village.VillageId);
    Update();
    EXPECT_EQ(CacheLoginData::playerPos, Vector3(12.5f, 0, -7));
}

std::function<void(std::int32_t message, const void* buffer)> hear;

/// What the library answers to a question that the client doesn't ask yet.
template <class Answer, class... T>
Answer Ask(std::int32_t question, const T&... values) {
    Answer answer;
    hear = [&](std::int32_t message, const void* buffer) {
        if (message == question + 1) answer = Unpacked<Answer>(buffer);
    };
    Ivra::Call.GameNet_RegisterMessageHandlerCallback(
        [](std::int32_t message, void* buffer) { hear(message, buffer); });
    ZORProtocol::Send(question, values...);
    Ivra::Call.Ivra_Update(0.1f);
    SysPluginNet::Sys_RegisterMessageHandlerCallback();
    return answer;
}

TEST_F(OfflinePlayer, LikesTheNeighbourAndIsVisited) {
    using namespace Friendship;
    constexpr std::uint32_t neighbour = 900001;
    const std::uint32_t before = Ask<A_QueryTotalLikePushNum>(13007, neighbour).Total;
    EXPECT_EQ(Ask<A_LikePushPlayer>(13003, neighbour).Total, before + 1);
    EXPECT_EQ(Ask<A_LikePushPlayer>(13003, neighbour).Res, eErrorId::Friendship_LikePushNum) << "once a day";
    EXPECT_EQ(Ask<A_LikePushPlayer>(13003, neighbour + 1).Res, eErrorId::Friendship_NoTarget);
    const Ref<World> world = Object::Create("world")->Add<World>();
    Update();
    Do("neighbour");
    Enter(account);
    const auto likes = Ask<A_QueryLikePush>(13001);
    EXPECT_EQ(likes.TodayAtk[0], neighbour);
    EXPECT_EQ(likes.Atk[0], neighbour);
    EXPECT_EQ(likes.Atk[1], 0u);
    const auto visitors = Ask<Village::A_VillageVisitorList>(8622).VisitorDatas;
    EXPECT_EQ(visitors[0].Visitor, neighbour);
    EXPECT_EQ(visitors[1].Visitor, 0u);
    const auto help = Ask<A_QueryHelpActionNum>(13005, neighbour);
    EXPECT_EQ(help.HelpActionNum[3].Type, Protocol::eHelpActionType::Collect);
    EXPECT_EQ(help.HelpActionNum[3].LaveNum, 5);
    EXPECT_GT(help.NextResetTime, TimeComponent::GetServerTime() / 1000);
    world->object->Destroy();
    Frame::Run(0.1, false);
}

}  // namespace
