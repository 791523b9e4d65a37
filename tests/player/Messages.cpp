// What the server says of the player.

#include "activities/LoginEventService.h"
#include "avatar/PlayerClothes.h"
#include "events/PartnerEvents.h"
#include "events/PlayerEvents.h"
#include "player/OfflinePlayer.h"
#include "player/PlayerMoney.h"
#include "player/PlayerProfile.h"
#include "player/PlayerTest.h"
#include "player/cards/MeishiManager.h"
#include "player/partners/PlayerPartners.h"
#include "player/progress/FixedEvents.h"
#include "player/progress/PlayerBuffs.h"
#include "player/progress/PlayerTools.h"
#include "player/reward/RareRewards.h"
#include "protocol/PacketIds.h"
#include "protocol/records/ItemRecords.h"
#include "protocol/records/ProgressRecords.h"
#include "session/ZORProtocol.h"
#include "ui/badges/RedPointKinds.h"

// Feeds the table of message handlers with packets as the server would send them, and checks what
// becomes of the player's records. Receive packs the values into bytes and dispatches them at
// once; the handlers change the records in PlayerData and raise events, which Listen writes down
// by name in heard. Covered are refused answers, records sent again after a reconnect, item lists
// in parts, and single notices. Events are compared in order, so listeners are registered only
// where the counting is to start.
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
    // Only a pointer is passed on, no length, so the types of the values make up the layout. A
    // plain 0 would take four bytes where a 16-bit count is read, hence std::uint16_t{0} below.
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
    // The refusal brings an empty record along. Were it stored, the 700 coins would turn to 0.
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
    // The same bonus 6 stands in two entries, and the later 2 counts: neither the first 1 nor the
    // sum 3.
    bonuses.buffData[3] = {6, 1};
    bonuses.buffData[7] = {6, 2};
    Receive(Buff::ePacketId::A_BuffInfo, bonuses);
    EXPECT_EQ(buffs.GetBuffIntValue(eBuffType::Buff_TradeTeamNum), 2);
    Receive(Buff::ePacketId::A_BuffInfo, Buff::A_BuffInfo{eErrorId::PlayerItem_Null});
    EXPECT_EQ(buffs.GetBuffIntValue(eBuffType::Buff_TradeTeamNum), 2);
    // An accepted answer replaces all bonuses, so one without entries takes the 2 away, which the
    // refusal before it couldn't.
    Receive(Buff::ePacketId::A_BuffInfo, Buff::A_BuffInfo());
    EXPECT_EQ(buffs.GetBuffIntValue(eBuffType::Buff_TradeTeamNum), 0);

    using Protocol::eFixedEvent;
    Receive(FixedEvent::ePacketId::A_FixedEvent,
            FixedEvent::A_FixedEvent{eErrorId::PlayerFixedEvent_NotFound, eFixedEvent::DailyQuest, 5});
    EXPECT_EQ(PlayerData::Of<FixedEvents>().GetFixedEventData(eFixedEvent::DailyQuest), 0u);
}

TEST_F(PlayerMessages, NobodyComesInAsAStranger) {
    // TakeLog empties the log first; a disconnect logged by an earlier call would otherwise count
    // for this one.
    const auto refused = [this](auto answer, const auto& record) {
        TakeLog();
        Receive(answer, eErrorId::PlayerItem_Null, record);
        return testing::Value(log, Contains(testing::HasSubstr("Resp_OnDisconnect")));  // with nobody to ask
    };
    using enum Information::ePacketId;
    // While none is known yet, a refused record, place or purse ends the connection; refused looks
    // don't.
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
    // This entry happens before anybody listens. The same records again must raise nothing; in the
    // third entry experience and cash are unchanged, so only level, coins and name are heard.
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
    // The header says finished, one entry. Unlike the item lists below, a finished tool list is
    // merged into what is known and doesn't replace it.
    Receive(A_ToolList, Protocol::PktVariableHeader{1, 1}, Protocol::Data::PlayerTool{26000002, 3});
    EXPECT_EQ(tools.GetToolLevel(26000001), 4) << "it isn't named";
    EXPECT_EQ(tools.GetToolLevel(26000002), 3);
}

TEST_F(PlayerMessages, ListsOfItemsComeInParts) {
    // finish is 0 while more parts follow and 1 for the last. The count in the header is taken
    // from the number of things, so the two can't disagree.
    const auto part = [](eItemType type, std::uint16_t finish, auto... things) {
        Receive(Information::ePacketId::A_ItemList,
                Information::A_ItemList{type, {finish, static_cast<std::uint16_t>(sizeof...(things))}},
                things...);
    };
    const auto backpack = [&] { return items.GetServerAllItem(eItemType::Backpack); };
    part(eItemType::Backpack, 0, ItemData{wheat, 1}, ItemData{bag, 2});
    // The warehouse's finished list comes between parts of the backpack's: parts are gathered for
    // each storage apart. The empty part after it neither adds nor ends anything.
    part(eItemType::Warehouse, 1, ItemData{ticket, 1});
    part(eItemType::Backpack, 0);
    part(eItemType::Backpack, 1, ItemData{token, 3});
    EXPECT_THAT(backpack(), ElementsAre(ItemData{wheat, 1}, ItemData{bag, 2}, ItemData{token, 3}));
    EXPECT_THAT(items.GetServerAllItem(eItemType::Warehouse), ElementsAre(ItemData{ticket, 1}));

    part(eItemType::Backpack, 0, ItemData{wheat, 9});
    // BeginConnection drops the gathered parts. Otherwise the 9 wheat of the broken list would
    // stand before the 4 of the new one.
    MessageTable::BeginConnection();  // the rest of that list will never come
    part(eItemType::Backpack, 1, ItemData{wheat, 4});
    EXPECT_THAT(backpack(), ElementsAre(ItemData{wheat, 4}));
    Listen<OnStorageItemModified>("changed");
    // A last part without things is a whole, empty list: it clears the backpack and raises one
    // event.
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
    // The rows build on each other. 15000001 goes from 0 to 5 and is shown; from 5 to 3 is a loss
    // and isn't. 15000002 has AutoUse, 15000003 a rarity of 0, and 15000099 no row, so none of
    // them is queued.
    const struct {
        std::int32_t key;
        std::uint16_t count;
        int queued;
    } cases[] = {{15000001, 5, 1}, {15000001, 3, 0}, {15000002, 5, 0}, {15000003, 5, 0}, {15000099, 5, 0}};
    for (const auto& [key, count, queued] : cases) {
        Receive(Refresh::ePacketId::N_RefreshItem, key, count);
        EXPECT_EQ(rare.NowRareRewardQueueCount(), queued) << key;
        if (queued > 0) {
            // Taking the reward out empties the queue, which the next row's expected 0 needs.
            EXPECT_EQ(rare.SendRareRewardToShow()->Num, 5);
        }
    }
    EXPECT_EQ(items.GetSingleStorageItem(15000001).Num, 3);
    EXPECT_FALSE(items.HasItem(15000099));
    const auto isNew = [](std::int32_t item) {
        // Has to run before the status is read, so that the latest counts have reached the marks.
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
    // The first use gives cloth 5 from Variable01 76000005, hence the wardrobe. A use that
    // succeeded is announced even for a key without a row; the refused use and the refused sale
    // say nothing here.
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
    // exchange leaves heard empty, so each call checks just what came since the one before.
    const auto hears = [this](auto... names) {
        EXPECT_THAT(std::exchange(heard, {}), ElementsAre(names...));
    };

    Receive(Refresh::ePacketId::N_RefreshPlayerLevel, 3u);
    // This notice doesn't compare: the same level twice is heard twice, unlike the records in the
    // reconnect test.
    Receive(Refresh::ePacketId::N_RefreshPlayerLevel, 3u);
    hears("level", "level");

    MeishiManager::Instance().Reset();
    Receive(Refresh::ePacketId::N_RefreshRoleName, FixedText<33>("Ann"));
    EXPECT_EQ(MeishiManager::Instance().GetMeishiInCache(0).RoleName.Text(), "") << "nobody is known yet";
    profile.data.PlayerId = 9;
    // All 33 bytes are letters and no zero ends them, so Text has to stop at the end of the array.
    FixedText<33> endless;
    endless.bytes.fill('a');
    Receive(Refresh::ePacketId::N_RefreshRoleName, endless);
    EXPECT_EQ(profile.looks.RoleName.Text().size(), 33u);
    EXPECT_EQ(MeishiManager::Instance().GetMeishiInCache(9).PlayerId, 0u) << "no card comes from a name";
    Meishi::MeishiGeneric card;
    card.PlayerId = 9;
    card.PlayerLevel = 4;
    // Only with a card in the cache does a new name go into it, and the rest of the card, such as
    // level 4, stays.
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
    auto& partners = PlayerData::Of<PlayerPartners>();
    Protocol::Data::PartnerData dog{.PartnerId = 1110001};
    Receive(Refresh::ePacketId::N_RefreshPartner, Add, dog);
    EXPECT_THAT(partners.partners, IsEmpty()) << "the list comes later, and has it";
    // An empty list that has arrived isn't the same as none: from here on single partners are
    // taken in. The second Add of one PartnerId replaces the first, so one remains at level 2, and
    // the second Del finds nothing.
    partners.SetPartnerDatas({});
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
    // An update of 2 leaves the 1000 in place, but the event is raised for it as well.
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

}  // namespace
