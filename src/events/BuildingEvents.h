#pragma once

#include <cstdint>

#include "engine/core/life/Ref.h"
#include "engine/math/Vector.h"
#include "protocol/enums/BuildingType.h"

class Building;

/// The library says that a building is under construction; it may say so again.
struct OnBuildingCreating {
    Ref<Building> Site;
};

/// A building stands in the village from now on, or the one that the player is about to place.
struct OnBuildingStarted {
    Ref<Building> Started;
};

// Workshops and animal houses, as the small map knows them

struct OnBuildingPlaced {
    std::uint64_t BuildingID = 0;
    Vector3 Position{0, 0, 0};
    bool IsNew = false;
};
/// It has something for the player to fetch, or nothing any more.
struct OnBuildingReady {
    std::uint64_t BuildingID = 0;
    bool IsReady = false;
};
/// Any building.
struct OnBuildingRemoved {
    std::uint64_t BuildingID = 0;
};

/// The player stands at a building to use it: the window of its work opens.
struct RequestBuildingWindow {
    std::uint64_t BuildingID = 0;
    eBuildingType Type = eBuildingType::None;
};

/// The player doesn't want to wait for a construction: the window opens that shortens it.
struct RequestSpeedUpBuilding {
    std::uint64_t BuildingID = 0;
};

/// The player wants to build something of that page: it counts from 0, and its sub page 0 shows all of it.
struct RequestBuildPage {
    std::int32_t Page = 0, SubPage = 0;
};

/// The player has asked for a new one.
struct OnBuildingOrdered {
    std::int32_t BuildingPkey = 0;
};

// The game library's answers, for the build window

/// What lies in storage is another.
struct OnBuildingStorageChanged {};
/// How many of each may be built is another.
struct OnBuildingListChanged {};
/// The player can't pay for one more of what was just built: nothing is held any more.
struct OnBuildingPlacingEnded {};
struct OnBuildingLevelUp {
    std::uint64_t BuildingID = 0;
};
struct RequestBuildingLooks {
    bool IsShown = false;
};
struct RequestBuildingBlockMask {
    bool IsShown = false;
};

/// The player stands at the sign of a slot for land that is still closed.
struct RequestUnlockLand {};
/// The player buys land, or the next level of theirs.
struct OnLandOrdered {
    std::int32_t BlockPkey = 0;
    bool IsUpgrade = false;
};
