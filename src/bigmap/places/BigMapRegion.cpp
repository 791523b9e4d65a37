/*
 * Converts between places on the map, regions, areas and cells, based on one table of regions made
 * from WorldServerList. The table is handed out by reference and FindRegion returns pointers into
 * it, so a change to a region's isLock is seen by later lookups. Area lookups find the region
 * first, since a closed one has no areas. The stronghold tables are separate and hold data only
 * between LoadStrongholds and ClearStrongholds.
 */
#include "bigmap/places/BigMapRegion.h"

#include <algorithm>
#include <cmath>

#include "data/GameDataManager.h"
#include "engine/core/Log.h"
#include "native/Read.h"
#include "player/PlayerData.h"
#include "player/PlayerUnit.h"
#include "protocol/BigMapGrid.h"

using namespace BigMapGrid;

// The id is the last six digits of the key: 3000012 gives 12.
BigMapRegion::BigMapRegion(const WorldServerList& row)
    : nID(static_cast<std::uint32_t>(row.Pkey % 1'000'000)), worldServerList(row) {
    const auto place = ListOf<std::int32_t>(row.Coordinate);  // counted from 1
    const auto corner = [&](std::size_t axis) {
        // Coordinate 2 gives (2 - 1) * 800 = 800; a missing one gives 0.
        return axis < place.size() ? static_cast<float>((place[axis] - 1) * width) : 0.f;
    };
    pos = {corner(0), 0, corner(1)};
}

bool BigMapRegion::Check(float x, float z) const {
    // The far edges are left out, so x = 800 belongs to the next region and neighbours share no
    // point.
    return x >= pos.x && x < pos.x + width && z >= pos.z && z < pos.z + width;
}

std::map<std::uint32_t, BigMapRegion>& BigMapRegion::Regions() {
    // Built at the first call and then reused, so the game tables must be loaded by then.
    static std::map<std::uint32_t, BigMapRegion> regions = [] {
        std::map<std::uint32_t, BigMapRegion> all;
        GameDataManager::LoopTable<WorldServerList>([&](const WorldServerList& row) {
            const BigMapRegion region(row);
            // If two rows end in the same id, the first one stays.
            all.emplace(region.nID, region);
        });
        return all;
    }();
    return regions;
}

BigMapRegion* BigMapRegion::FindRegion(std::uint32_t nID, bool showErr) {
    const auto found = Regions().find(nID);
    if (found != Regions().end()) return &found->second;
    if (showErr) Log::Error("找不到對應的 Region{}", nID);
    return nullptr;
}

BigMapRegion* BigMapRegion::FindRegion(float x, float z) {
    const auto found =
        std::ranges::find_if(Regions(), [&](const auto& one) { return one.second.Check(x, z); });
    return found == Regions().end() ? nullptr : &found->second;
}

std::int32_t BigMapRegion::GetAreaKey(float x, float z) {
    return KeyOfArea(GetAreaID(x, z));
}

std::int32_t BigMapRegion::GetAreaID(float x, float z) {
    const BigMapRegion* region = FindRegion(x, z);
    if (!region || region->isLock) return 0;
    const auto key = BigMapGrid::GetAreaKey(static_cast<std::int32_t>(x), static_cast<std::int32_t>(z));
    // Region 3 and area 17 give 3017, which RegionOfArea and KeyOfArea take apart again.
    return static_cast<std::int32_t>(region->nID) * 1000 + key;
}

Vector3 BigMapRegion::UnitGridToPos(std::uint32_t grid) {
    return {static_cast<float>(XOf(grid)), 0, static_cast<float>(ZOf(grid))};
}

Vector3 BigMapRegion::UnitGridToPos(std::uint32_t grid, std::uint32_t regionID) {
    // An unknown region is logged, and the result is then counted from the map's origin.
    const BigMapRegion* region = FindRegion(regionID ? regionID : PlayerData::Of<PlayerUnit>().MapId, true);
    return UnitGridToPos(grid) + (region ? region->pos : Vector3(0));
}

std::uint32_t BigMapRegion::UnitPosToGrid(Vector3 position) {
    return GridAt(static_cast<std::int32_t>(position.x), static_cast<std::int32_t>(position.z));
}

Vector3 BigMapRegion::UnitPosToPos(Vector3 position, bool toPlayerRegionElseFirstRegion) {
    // Takes off whole regions: 1700 becomes 100.
    if (position.x >= width) position.x = std::fmod(position.x, static_cast<float>(width));
    if (position.z >= width) position.z = std::fmod(position.z, static_cast<float>(width));
    const auto* region =
        toPlayerRegionElseFirstRegion ? FindRegion(PlayerData::Of<PlayerUnit>().MapId, true) : nullptr;
    return region ? position + region->pos : position;
}

std::int64_t BigMapRegion::UnitID(std::uint32_t MapId, std::uint32_t Grid) {
    // The region fills the upper 32 bits and the cell the lower ones, so equal cells of two
    // regions get different ids.
    return static_cast<std::int64_t>(std::uint64_t{MapId} << 32 | Grid);
}

void BigMapRegion::LoadStrongholds() {
    // Otherwise a second call would list each key twice.
    ClearStrongholds();
    GameDataManager::LoopTable<MapAreaStronghold>([](const MapAreaStronghold& row) {
        const auto place = ListOf<std::int32_t>(row.StrongholdCoordinate);  // counted from 1
        if (place.size() < 2) return;
        const std::int32_t x = place[0] - 1, z = place[1] - 1;
        strongholdKeys[BigMapGrid::GetAreaKey(x, z)].push_back(row.Pkey);
        // Neighbours beyond the region's edge are left out: a stronghold at x = 0, z = 5 blocks
        // four cells instead of five.
        for (const auto& [besideX, besideZ] : {std::pair(0, 0), {0, -1}, {-1, 0}, {0, 1}, {1, 0}})
            if (std::min(x + besideX, z + besideZ) >= 0 && std::max(x + besideX, z + besideZ) < width)
                strongholdPositions.insert(GridAt(x + besideX, z + besideZ));
    });
}

void BigMapRegion::ClearStrongholds() {
    strongholdKeys.clear();
    strongholdPositions.clear();
}
