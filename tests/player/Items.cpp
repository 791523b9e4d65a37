// Storages, the room in them, and what can be done with items.

#include "avatar/PlayerClothes.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/SystemRows.h"
#include "events/PlayerEvents.h"
#include "player/PlayerMoney.h"
#include "player/PlayerProfile.h"
#include "player/PlayerTest.h"
#include "player/items/ItemRoom.h"
#include "player/items/ItemUse.h"
#include "player/partners/PlayerPartners.h"
#include "player/reward/RareRewards.h"

// Tests how the player's items are kept: as the server lists them, entry by entry, and as the
// stacks made from that list. The tests fill the backpack and the warehouse directly, then ask
// PlayerItems, ItemRoom and ItemUse what is there, what still fits and what may be used. SetTable
// swaps in small tables, so the expected numbers follow from the rows beside them. PrintTo makes a
// failed comparison read like 15000001x23.
static void PrintTo(const ItemData& item, std::ostream* out) {
    *out << item.PKeyItem << "x" << item.Num;
}

namespace {

using Protocol::eItemType;
using Protocol::eTransformType;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

class Items : public PlayerTest {
protected:
    PlayerStorage::Storage& backpack = items.Of(eItemType::Backpack);
    PlayerStorage::Storage& warehouse = items.Of(eItemType::Warehouse);
};

TEST_F(Items, ShowAsStacks) {
    std::vector<eItemType> heard;
    ZOREvent::Register<OnStorageItemModified>(this,
                                              [&](const auto& event) { heard.push_back(event.StorageType); });
    // At ten to a stack, 23 wheat become 10, 10 and 3. The empty entry and the key without a row
    // make no stack.
    backpack.SetItems({{wheat, 23}, {0, 0}, {ticket, 5}, {bag, 300}, {token, 40}, {15000099, 1}});
    EXPECT_THAT(backpack.GetItems(),
                ElementsAre(ItemData{wheat, 10}, ItemData{wheat, 10}, ItemData{wheat, 3}, ItemData{ticket, 5},
                            ItemData{bag, 300}, ItemData{token, 40}));
    EXPECT_THAT(TakeLog(), Contains("no data in Itemlist itemPkey : 15000099"));
    EXPECT_THAT(items.GetStorageItems(eItemType::Backpack, 1),
                ElementsAre(ItemData{ticket, 5}, ItemData{bag, 300}));
    EXPECT_THAT(items.GetStorageItemsByType(eTransformType::WarehouseExpand),
                ElementsAre(ItemData{ticket, 5}));

    // ClearItems raises no event of its own: heard ends with two entries for the two SetItems.
    backpack.ClearItems();
    EXPECT_EQ(backpack.GetUseCount(), 6) << "the stacks stay until the new list is there";
    backpack.SetItems({{wheat, 20}});
    EXPECT_THAT(backpack.GetItems(), ElementsAre(ItemData{wheat, 10}, ItemData{wheat, 10}));
    EXPECT_THAT(heard, ElementsAre(eItemType::Backpack, eItemType::Backpack));
}

TEST_F(Items, ComeAndGo) {
    backpack.SetItems({{wheat, 3}, {0, 0}});
    backpack.SetSingleItem(bag, 2);
    EXPECT_THAT(backpack.GetServerItems(), ElementsAre(ItemData{wheat, 3}, ItemData{}, ItemData{bag, 2}));
    // Fills the empty entry between wheat and bag; with none left, the token goes to the end.
    backpack.AddItem(ticket, 1);
    backpack.AddItem(token, 1);
    // 2 + 65535 would wrap round to 1 in 16 bits; the count stops at 65535 instead.
    backpack.AddItem(bag, 65535);
    EXPECT_THAT(backpack.GetServerItems(), ElementsAre(ItemData{wheat, 3}, ItemData{ticket, 1},
                                                       ItemData{bag, 65535}, ItemData{token, 1}));
    backpack.MinusItem(bag, 65533);
    // Taking 9 from 3 clears the entry, key and all, but keeps its place, so the others don't move
    // up.
    backpack.MinusItem(wheat, 9);
    backpack.MinusItem(15000099, 1);
    EXPECT_THAT(backpack.GetServerItems(),
                ElementsAre(ItemData{}, ItemData{ticket, 1}, ItemData{bag, 2}, ItemData{token, 1}));
    EXPECT_TRUE(items.HasItem(bag));
    backpack.SetSingleItem(bag, 0);
    EXPECT_FALSE(items.HasItem(bag)) << "used up";
}

TEST_F(Items, AreCountedInOneStorage) {
    backpack.SetItems({{wheat, 23}});
    warehouse.SetItems({{wheat, 5}, {ticket, 7}});
    // 23 and not 28: an item is looked up in the one storage its row names, so the wheat in the
    // warehouse doesn't count. The short key 1 finds the same row as the full one.
    EXPECT_EQ(items.GetSingleStorageItem(1), (ItemData{wheat, 23}));
    EXPECT_EQ(items.GetSingleStorageItem(ticket), (ItemData{ticket, 7}));
    EXPECT_EQ(items.GetSingleStorageItem(3), (ItemData{3, 0}));
}

TEST_F(Items, NeedRoom) {
    SetTable<VariableIntegerint>("Pkey,Value\n33,60\n");
    const Itemlist grain = *GameDataManager::GetData<Itemlist>(wheat, Key::Full);
    // 7 and 25 make 32, which is four places of ten, and one is there already: 3. From 7, a gain
    // of 3 fills that place and needs none, a gain of 4 needs 1.
    const struct {
        std::uint16_t owned;
        int gain, places;
    } cases[] = {{7, 25, 3}, {9, 25, 3}, {7, 3, 0}, {7, 4, 1}, {0, 20, 2}, {10, 1, 1}, {5, 0, 0}, {5, -3, 0}};
    for (const auto& [owned, gain, places] : cases) {
        backpack.SetSingleItem(wheat, owned);
        EXPECT_EQ(ItemRoom::GetNeedSlotCount(grain, gain), places) << owned << " and " << gain;
    }
    const std::vector<ItemData> list{{wheat, 23}, {bag, 300}, {0, 0}, {ticket, 99}};
    // Counted as if nothing were owned: 3 + 1 + 0 + 1. With the 5 wheat still in the backpack, 28
    // would need only two more places.
    EXPECT_EQ(ItemRoom::GetCalculateNeedSize(list), 5);

    backpack.SetSingleItem(wheat, 7);
    items.SetStorageSize(eItemType::Backpack, 3);
    items.SetStorageSize(eItemType::Warehouse, 1);
    EXPECT_FALSE(items.IsStorageSizeFull(eItemType::Backpack));
    EXPECT_EQ(items.GetStorageRemainCount(eItemType::Backpack), 59)
        << "the game variable, not the server's size";
    // Here the server's 3 places count: 7 + 23 wheat fill them, one more needs a fourth.
    EXPECT_TRUE(ItemRoom::CheckStorageSizeEnought(wheat, 23, false));
    EXPECT_FALSE(ItemRoom::CheckStorageSizeEnought(wheat, 24, false));
    EXPECT_TRUE(ItemRoom::CheckStorageSizeEnought(4, 1000, false)) << "takes no room";

    const auto why = [](std::vector<Reward> rewards) { return ItemRoom::WhyNoRoom(rewards); };
    EXPECT_EQ(why({{eRewardType::Item, ticket, 99}, {eRewardType::Currency, 0, 5000}}), 0);
    EXPECT_EQ(why({{eRewardType::Item, ticket, 100}}), ItemRoom::warehouseIsFull);
    EXPECT_EQ(why({{eRewardType::Item, ticket, 100}, {eRewardType::Item, wheat, 24}}),
              ItemRoom::backpackIsFull);
    // Rewards of one key have to be added up first. Singly, each 12 would need one more place
    // beside the 7, and three would do; 7 + 24 are 31 and need four.
    EXPECT_EQ(why({{eRewardType::Item, wheat, 12}, {eRewardType::Item, wheat, 12}}), ItemRoom::backpackIsFull)
        << "24 in all";

    SetTable<Itemlist>("Pkey,ItemDepositType,ItemMaxStack\n1,3,10\n");
    EXPECT_NE(why({{eRewardType::Item, wheat, 1}}), 0);
    EXPECT_THAT(log, Contains("ItemList 15000001 出現例外的放置空間：3"));
}

TEST_F(Items, CanBeUsedWhenTheyWouldDoSomething) {
    SetTable<Itemlist>(
        "Pkey,ItemDepositType,ItemMaxStack,ItemCanUse,TransformType,Variable01,Variable02\n"
        "1,1,10,1,1,0,0\n2,1,10,0,1,0,0\n3,1,10,1,3,38000101,0\n4,1,10,1,4,0,0\n5,1,10,1,6,17000005,0\n"
        "6,1,10,1,8,71,0\n7,1,10,1,8,72,0\n8,1,10,1,8,73,0\n9,1,10,1,16,0,5\n10,1,10,1,17,0,0\n11,1,10,1,27,"
        "0,0\n"
        "12,1,10,1,28,0,0\n13,1,10,1,9,0,0\n");
    SetTable<TreasureboxList>("Pkey,TreasueboxType,TreasureboxGroup\n1,1,71\n2,2,72\n3,3,73\n4,1,73\n");
    // 16 places, of which the thirteen items below take one each. That leaves 3, too few for a
    // pack that needs four.
    SetTable<VariableIntegerint>("Pkey,Value\n33,16\n");
    SetTable<LevelList>("Pkey\n1\n2\n");
    // Reset has to empty the records where they are: backpack still refers to the same storage
    // afterwards.
    PlayerData::Reset();
    const auto usable = [] {
        std::vector<int> keys;
        for (int key = 1; key <= 13; ++key)
            if (ItemUse::CheckItemValid(15000000 + key)) keys.push_back(key);
        return keys;
    };
    EXPECT_THAT(usable(), IsEmpty()) << "the player has none";

    for (int key = 1; key <= 13; ++key)
        backpack.SetSingleItem(15000000 + key, 1);
    items.SetStorageSize(eItemType::Warehouse, 4);
    EXPECT_THAT(usable(), ElementsAre(1, 3, 5, 7, 9, 10, 11, 12)) << "the random pack needs four places";
    EXPECT_THAT(log, Contains("Please Check Storage In CheckItemValid Has Settig TransformType 9"));

    // Each of these shuts out other keys: 1 is used up, cloth 5 is what row 5 gives, the coins and
    // the 5 of row 9 come to more than 100'000'000, level 2 is the last in LevelList, and the ride
    // of row 3 is rented.
    backpack.SetSingleItem(15000001, 0);
    items.SetStorageSize(eItemType::Warehouse, 0);
    PlayerData::Of<PlayerClothes>().AddCloth(5);
    PlayerData::Of<PlayerMoney>().currency.Coin = 99'999'996;
    PlayerData::Of<PlayerProfile>().data.Level = 2;
    auto& partners = PlayerData::Of<PlayerPartners>();
    partners.partners.push_back({.PartnerId = 380001, .Dispatch = 3});
    partners.AddRentData({Protocol::eRentType::Ride, 38000101, 5});
    EXPECT_THAT(usable(), ElementsAre(11));

    // Asks the item's kind itself for its reason, where CheckItemValid says only yes or no. -1 is
    // a refusal without a message.
    const auto whyNot = [](int key) {
        const Itemlist item = *GameDataManager::GetData<Itemlist>(15000000 + key, Key::Full);
        return ItemUse::Kind::Of(item)->WhyNot(item);
    };
    constexpr std::int32_t hasIt = 1880026, rideIsTrading = 1810965, warehouseIsTooSmall = 1810054;
    EXPECT_EQ(whyNot(3), hasIt);
    EXPECT_EQ(whyNot(12), rideIsTrading);
    EXPECT_EQ(whyNot(5), hasIt);
    EXPECT_EQ(whyNot(6), warehouseIsTooSmall);
    EXPECT_EQ(whyNot(9), -1) << "nobody speaks";
}

TEST_F(Items, AreUsedByTheirKind) {
    SetTable<Itemlist>(
        "Pkey,ItemDepositType,ItemMaxStack,ItemCanUse,AutoUse,TransformType,Variable01\n"
        "1,1,10,1,1,6,17000005\n2,1,10,1,1,1,0\n3,0,10,1,0,5,0\n4,1,10,1,0,8,71\n5,1,10,1,0,8,72\n");
    SetTable<TreasureboxList>(
        "Pkey,TreasueboxType,TreasureboxGroup,DropGroup01,DropGroup02,DropGroup03,DropGroup04\n"
        "1,1,71,1,0,0,0\n2,2,72,11,0,12,13\n");
    SetTable<DropList>(
        "Pkey,DropGroupId,DropItemId,DropCount\n1,12,15000001,1\n2,11,15000001,1\n3,11,15000002,1\n");
    int blocks = 0;
    ZOREvent::Register<OnDomainBlockItemChanged>(this, [&](const auto&) { ++blocks; });

    // Row 1 has AutoUse and gives cloth 5, so its arrival sends a request to use it. The next
    // three calls must send none: the cloth is owned by then, the count is 0, and row 2 is of a
    // kind that isn't used by itself.
    ItemUse::ModifyStorageItem(15000001, 1);
    EXPECT_THAT(TakeLog(), Contains("Request_Q_Item_Use 15000001"))
        << "clothing goes into the wardrobe at once";
    PlayerData::Of<PlayerClothes>().AddCloth(5);
    ItemUse::ModifyStorageItem(15000001, 1);
    ItemUse::ModifyStorageItem(15000001, 0);
    ItemUse::ModifyStorageItem(15000002, 7);
    EXPECT_THAT(TakeLog(), Not(Contains(testing::StartsWith("Request_Q_Item_Use"))));
    EXPECT_EQ(blocks, 0);
    ItemUse::ModifyStorageItem(15000003, 2);
    EXPECT_EQ(blocks, 1);
    EXPECT_THAT(warehouse.GetServerItems(), ElementsAre(ItemData{15000003, 2}));
    ItemUse::ModifyStorageItem(15000099, 2);
    // A count of 0 keeps its entry and key here, and the unknown 15000099 got no entry.
    EXPECT_THAT(backpack.GetServerItems(), ElementsAre(ItemData{15000001, 0}, ItemData{15000002, 7}));

    TakeLog();
    ItemUse::UseStorage(15000004);
    EXPECT_THAT(TakeLog(), Contains("Request_Q_Item_Use 15000004"));
    RequestSelectPack asked;
    ZOREvent::Register<RequestSelectPack>(this, [&](const auto& request) { asked = request; });
    ItemUse::UseStorage(15000005);
    const std::int32_t drop = TableTool<DropList>::MakeFullID(0);
    EXPECT_EQ(asked.PKeyItem, 15000005);
    // Each of the four drop groups gives the first row of DropList that has it: group 11 is in
    // rows 2 and 3, so 2; group 0 gives 0; group 12 is in row 1; group 13 has no row, so 0. Empty
    // places stay, or the later ones would shift.
    EXPECT_THAT(asked.Choice.Drops, ElementsAre(drop + 2, 0, drop + 1, 0));
    TakeLog();
    ItemUse::UseStorage(15000099);
    EXPECT_THAT(TakeLog(), Contains("no item in Itemlist table itemPkey : 15000099"));
}

TEST_F(Items, RareOnesWaitToBeShown) {
    auto& rare = PlayerData::Of<RareRewards>();
    EXPECT_FALSE(rare.SendRareRewardToShow());
    rare.AddRareRewardToShow({eRewardType::Item, wheat, 1});
    rare.AddRareRewardToShow({eRewardType::Item, bag, 1});
    EXPECT_EQ(rare.SendRareRewardToShow()->rewardId, wheat);
    EXPECT_EQ(rare.NowRareRewardQueueCount(), 1);
}

}  // namespace
