/*
 * Checks where the client believes the player is: the village or dungeon being entered, whose
 * village it is, and which scene belongs to it. That state is static and outlives a test, so the
 * fixture clears it afterwards, while small tables set by the tests stand in for the game's rows.
 * A last test looks up asset addresses in the same tables.
 */
#include "data/AddressReader.h"
#include "data/OwnTables.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/MapRows.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"

namespace {

struct EntryCache : OwnTables {
    // Static members and the player's data would otherwise carry over, and a leftover owner would
    // change what the next test finds.
    ~EntryCache() override {
        CacheLoginData::DelNCacheData();
        CacheLoginData::UnitType = eBigMapUnitType::None;
        CacheLoginData::VillageOwnerId = 0;
        PlayerData::Reset();
    }
};

// Village and dungeon exclude each other: storing dungeon 7 drops village 5. The has setters can't
// bring a place back. Passing true while the dungeon is held changes nothing, and passing false
// clears the one that is held.
TEST_F(EntryCache, ThePlayerIsInAVillageOrInADungeon) {
    CacheLoginData::set_village_id(5);
    CacheLoginData::set_has_village_id(true);
    EXPECT_EQ(CacheLoginData::village_id(), 5);
    CacheLoginData::set_dungeon_id(7);
    EXPECT_FALSE(CacheLoginData::has_village_id());
    EXPECT_TRUE(CacheLoginData::has_dungeon_id());
    CacheLoginData::set_has_village_id(true);
    EXPECT_FALSE(CacheLoginData::has_village_id());
    CacheLoginData::set_has_dungeon_id(false);
    EXPECT_FALSE(CacheLoginData::has_dungeon_id());
}

TEST_F(EntryCache, KnowsWhoseVillageItIs) {
    const auto check = [](std::uint32_t owner, std::uint32_t self, bool isSelf, bool isOther) {
        CacheLoginData::VillageOwnerId = owner;
        PlayerData::Of<PlayerProfile>().data.PlayerId = self;
        EXPECT_EQ(CacheLoginData::IsSelfVillage(), isSelf) << owner << " " << self;
        EXPECT_EQ(CacheLoginData::IsOtherVillage(), isOther) << owner << " " << self;
    };
    // Owner 0 means that no village is known. It has to be ruled out before the ids are compared,
    // or 0 and 0 would pass for the player's own village.
    check(0, 0, false, false);
    check(0, 9, false, false);
    check(9, 9, true, false);
    check(8, 9, false, true);
}

TEST_F(EntryCache, TheSceneGoesByTheKindOfPlace) {
    // Both tables have a row 3 with different scenes, so the kind of place must pick the table: 70
    // for the village, 80 for the dungeon. A missing row, such as dungeon 4, and a kind without a
    // scene both give 0.
    SetTable<PlayerFarmList>("Pkey,FarmSkin,SceneId\n3,0,70\n");
    SetTable<DungeonList>("Pkey,SceneId\n3,80\n");
    const auto sceneOf = [](eBigMapUnitType type, std::int32_t pkey) {
        CacheLoginData::SettingDataBeforeEnterScene("scenes/Meadow", type, pkey, Vector3(1), 2, 3, 4);
        return CacheLoginData::GetNowSceneId();
    };
    EXPECT_EQ(sceneOf(eBigMapUnitType::Village, 3), 70);
    EXPECT_EQ(sceneOf(eBigMapUnitType::Dungeon, 3), 80);
    EXPECT_EQ(sceneOf(eBigMapUnitType::Dungeon, 4), 0);
    EXPECT_EQ(sceneOf(eBigMapUnitType::Trade, 3), 0);
}

TEST_F(EntryCache, AddressesGoByRowIdOrFullKey) {
    const std::string address = AddressReader::GetAddress(19);
    EXPECT_TRUE(AddressReader::IsValid(address));
    // The full key is 89000000 plus the row id, so 19 and 89000019 find the same row.
    EXPECT_EQ(AddressReader::GetAddress(89000019), address);
    log.clear();
    EXPECT_EQ(AddressReader::GetAddress(999), "");
    EXPECT_EQ(log.back(), "Error address by:999");
    // Only the empty text and exactly "0" count as no address. The text is not read as a number,
    // so "00" passes.
    EXPECT_FALSE(AddressReader::IsValid(""));
    EXPECT_FALSE(AddressReader::IsValid("0"));
    EXPECT_TRUE(AddressReader::IsValid("00"));
}

}  // namespace
