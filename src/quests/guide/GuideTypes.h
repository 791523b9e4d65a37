#pragma once

#include <cstdint>

/// Where somebody can be led: `RequestGuidePlayer.GuideType`.
enum class eGuideType : std::int32_t {
    ToNpc = 1,   // key of the villager
    OpenUI,      // `eGuideOpenUIType`, and what the window is to show
    ToPosition,  // key of the scene, x, z

    // Buildings; the second and third number are the page of the build window, for those who have none
    ToBuildingByGroup = 10,
    ToBuildingByPKey,
    ToProductBuilding = 13,

    ToNearestHarvestFarm = 21,
    ToFarm,  // where a tool (its key) is of use; the scene's x and z for a player without a field yet

    // Those on one kind of land take its group
    ToNearestFishingPoint = 30,
    ToDomainBlockNearestFishingPoint,
    ToNearestCollectPoint_Mine,
    ToDomainBlockNearestCollectPoint_Mine,
    ToNearestCollectPoint_Wood,
    ToDomainBlockNearestCollectPoint_Wood,
    ToNearestCollectPoint_Glove,
    ToDomainBlockNearestCollectPoint_Glove,
    ToNearestCollectPoint_Any,

    ToDomainBlock = 40,
    ToDomainBlockWithLevel,
    ToNearestFarmLock = 50,

    ToFriendFarm = 102,
    ToDungeonByPKey,
    ToTradeBaseByPKey = 105,
    ToNearestTradeBase,
    ToBigMap,

    ToOtherVillageHarvestFarm = 201,
    ToOtherVillageWateringFarm
};

/// The windows that guidance opens.
enum class eGuideOpenUIType : std::int32_t {
    UIShopNew = 1,
    UIWarehouseNew,
    UIDomainblockSetNew,
    UITalent,
    UIPartnerNew,
    UIFriend,
    UIGuild_Create,
    UIOrder,
    UIBuild
};
