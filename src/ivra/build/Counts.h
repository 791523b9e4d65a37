#pragma once

#include "ivra/world/BuildingState.h"
#include "protocol/records/BuildingRecords.h"

struct BuildingListAvatar;

namespace buildings {

/// Null while the player is elsewhere.
const Domain* OwnFarm();
/// How many there are of a kind, and how many there may be.
BuildingRecords::GetBuildingLockInfoData LockInfo(std::int32_t key);
/// Beside the one that a building has by itself.
bool HasLook(const BuildingListAvatar& look);

}  // namespace buildings
