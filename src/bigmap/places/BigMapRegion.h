#pragma once

#include <map>
#include <set>
#include <vector>

#include "data/rows/MapRows.h"
#include "engine/math/Vector.h"

/// One of the squares of 800 × 800 cells that the big map consists of, side by side on the ground y = 0; a
/// cell is one unit wide. What lies outside of all of them has no area.
class BigMapRegion {
public:
    explicit BigMapRegion(const WorldServerList& row);

    std::uint32_t nID;  // row id in `WorldServerList`
    WorldServerList worldServerList;
    Vector3 pos;  // the corner of its first cell
    // As the server's last list has it
    bool isLock = true, isRepair = false;

    bool Check(float x, float z) const;

    // All of them

    static std::map<std::uint32_t, BigMapRegion>& Regions();
    static BigMapRegion* FindRegion(std::uint32_t nID, bool showErr);
    static BigMapRegion* FindRegion(float x, float z);

    // Areas: 1 to 256 in a region; their id has the region's before it. Both are 0 where no region is, or one
    // that is closed.

    static std::int32_t GetAreaKey(float x, float z);
    static std::int32_t GetAreaID(float x, float z);
    static constexpr std::uint32_t RegionOfArea(std::int32_t areaID) {
        return static_cast<std::uint32_t>(areaID / 1000);
    }
    static constexpr std::int32_t KeyOfArea(std::int32_t areaID) { return areaID % 1000; }

    // Cells: 1 to 640000 in a region

    /// Its corner, counted from the region's.
    static Vector3 UnitGridToPos(std::uint32_t grid);
    /// Its corner on the map. Region 0 is the player's own.
    static Vector3 UnitGridToPos(std::uint32_t grid, std::uint32_t regionID);
    static std::uint32_t UnitPosToGrid(Vector3 position);
    /// The place that lies in the player's own region as this one does in its own, or else counted from the
    /// corner.
    static Vector3 UnitPosToPos(Vector3 position, bool toPlayerRegionElseFirstRegion);
    /// Names whatever stands on a cell, in all regions.
    static std::int64_t UnitID(std::uint32_t MapId, std::uint32_t Grid);

    // Strongholds stand at the same places in every region. The tables are there while the map is open.

    /// Full keys of `MapAreaStronghold`, by the area's key.
    static inline std::map<std::int32_t, std::vector<std::int32_t>> strongholdKeys;
    /// Their cells and the four around each: no village may stand there.
    static inline std::set<std::uint32_t> strongholdPositions;
    static void LoadStrongholds();
    static void ClearStrongholds();
};
