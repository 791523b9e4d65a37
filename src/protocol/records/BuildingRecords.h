#pragma once

#include "native/Packed.h"

// Buildings, as the client and the game library tell each other of them.

/// A place within a land-block group; negative for a building in storage.
struct sDomainPosition {
    std::uint16_t Group = 0;
    std::int8_t X = 0, Y = 0;
    std::uint8_t AngleType = 0;
};

/// A building of the player, as the library keeps it.
struct UpdateBuilding {
    std::uint64_t DomainID = 0;
    std::uint64_t DomainObjectId = 0;  // the building's id
    sDomainPosition Position;
    std::int32_t PKeyBuilding = 0;
    std::uint8_t Status = 0;
    std::uint64_t BeginTime = 0, FinishTime = 0;  // of its present work
    std::int32_t PKeyBuildingAvatar = 0;          // 0 for its own model
};
static_assert(PackedSize<sDomainPosition> == 5 && PackedSize<UpdateBuilding> == 46);

namespace BuildingRecords {

/// A place on a domain's grid.
struct BuildingTransform {
    std::int32_t x = 0, y = 0;
    std::int32_t rotation = 0;  // quarter turns, 0 to 3
};
static_assert(PackedSize<BuildingTransform> == 12);

/// What waits in a building that yields items by itself.
struct UpdateReciveUICSData {
    std::int32_t pkey = 0;  // item
    std::int32_t count = 0, countMax = 0;
};
static_assert(PackedSize<UpdateReciveUICSData> == 12);

/// How many of a building the player has and may have. Only `pkey` is asked, the rest is the answer.
struct GetBuildingLockInfoData {
    std::int32_t pkey = 0;
    std::int32_t curCount = 0;
    std::int32_t maxCount = 0;          // 0: no limit
    std::int32_t nextLevel = 0;         // from which on there may be more; 0: none
    std::int32_t domainBlockGroup = 0;  // that it needs; below 1: none
    std::int32_t haveDomainBlock = 0;   // above 0: the player has that group
};
static_assert(PackedSize<GetBuildingLockInfoData> == 24);

/// One of the looks that a building may have.
struct AvatarData {
    std::int32_t pkey = 0;
    std::int32_t have = 0;  // not 0: the player owns it
};
static_assert(PackedSize<AvatarData> == 8);

}  // namespace BuildingRecords
