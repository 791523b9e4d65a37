// Nobody walks through buildings, nor through what stands where none are.

#include <algorithm>
#include <array>
#include <cmath>
#include <iterator>
#include <map>
#include <vector>

#include <glm/common.hpp>

#include "data/rows/BuildingsRows.h"
#include "ivra/core/Library.h"
#include "ivra/world/Buildings.h"
#include "ivra/world/Domain.h"
#include "ivra/world/Plots.h"

namespace buildings {
namespace {

/// Kinds of `BuildingConnectType`
enum Joins { Alone, Block, Tile, Rotated, WayTile, WayBlock };

// These become posts with rails between them in Gather, while other kinds get one solid body or,
// as Tile and WayTile, none.
bool IsFence(std::int32_t joins) {
    return joins == Block || joins == Rotated || joins == WayBlock;
}

// Counted in half cells, since the middle of an odd width lies inside a cell: a corner at 4 with a
// width of 3 gives 2 * 4 + 3 = 11 halves, which is 5.5 cells.
Vector2 MiddleOf(const Domain& domain, const Footprint& cells) {
    const Vector3 middle =
        domain.CornerOf({2 * cells.corner.x + cells.Width(), 2 * cells.corner.y + cells.Depth()}, 2);
    return {middle.x, middle.z};
}

/// Whether a building or a plot has its place.
bool IsReplaced(const Domain& domain, const ground::Thing& thing, const std::vector<Footprint>& buildings) {
    // Takes the box around the thing, its reach to both sides and its radius added, and looks at
    // each cell under it. One cell that is taken is enough.
    const Vector2 half = glm::abs(thing.reach) + thing.radius, low = thing.middle - half,
                  high = thing.middle + half;
    const GridPosition from = domain.CellAt({low.x, 0, low.y}), to = domain.CellAt({high.x, 0, high.y});
    // The axes of the domain may run against those of the world, so either end can be the smaller
    // one.
    for (std::int32_t x = std::min(from.x, to.x); x <= std::max(from.x, to.x); ++x)
        for (std::int32_t y = std::min(from.y, to.y); y <= std::max(from.y, to.y); ++y) {
            const auto covers = [=](const Footprint& cells) { return cells.Covers({x, y}); };
            if (std::ranges::any_of(buildings, covers) || plots::IsAt(domain, {x, y})) return true;
        }
    return false;
}

// Buildings come first, because the rails need all posts and the loose things need all taken
// cells.
std::vector<ground::Thing> Gather(const Domain& domain) {
    std::vector<ground::Thing> things;
    std::vector<Footprint> taken;
    std::map<std::pair<std::int32_t, std::int32_t>, Vector2> posts;  // by their cells
    for (const UpdateBuilding& building : Here()) {
        const BuildingListList* row = IsStored(building) ? nullptr : RowOf(building);
        if (!row) continue;
        const Footprint cells = CellsOf(domain, building);
        // Noted before paving is skipped: one can walk on a tile, but it still clears away what
        // stood there loose.
        taken.push_back(cells);
        if (row->BuildingConnectType == Tile || row->BuildingConnectType == WayTile) continue;
        const Vector2 middle = MiddleOf(domain, cells);
        if (IsFence(row->BuildingConnectType)) {
            things.push_back({middle, 0.2f, Vector2(0), true});
            posts[{cells.corner.x, cells.corner.y}] = middle;
            continue;
        }
        Footprint oneCellOn = cells;
        ++oneCellOn.corner.x;
        // The step between two middles gives the direction and length of a cell in the world,
        // however the domain is turned. The other axis is the same step turned by a quarter.
        const Vector2 x = MiddleOf(domain, oneCellOn) - middle, z(-x.y, x.x);  // a cell along each axis
        const float tile = 1.0f / Domain::tilesOfCell;
        // Half the size, less one tile on each side, so that there is room to pass between
        // neighbours. The shorter half becomes the radius and the rest of the longer one the
        // reach: 4 by 2 cells give halves of 2 - tile and 1 - tile, so a radius of 1 - tile and a
        // reach of one cell along x. A square has no reach and is a plain circle.
        const float width = cells.Width() / 2.0f - tile, depth = cells.Depth() / 2.0f - tile;
        const float radius = std::min(width, depth);
        things.push_back({middle, radius * std::hypot(x.x, x.y),
                          width > depth ? x * (width - radius) : z * (depth - radius)});
    }
    for (const auto& [cell, middle] : posts) {
        // Looks just at the next cell along each axis, so that two neighbours get one rail and not
        // one from either side.
        for (const auto& next :
             {std::pair(cell.first + 1, cell.second), std::pair(cell.first, cell.second + 1)}) {
            const auto other = posts.find(next);
            if (other == posts.end()) continue;
            things.push_back({(middle + other->second) / 2.0f, 0.2f, (other->second - middle) / 2.0f, true});
        }
    }
    const auto addStanding = [&](std::span<const ground::Thing> loose) {
        std::ranges::copy_if(loose, std::back_inserter(things),
                             [&](const ground::Thing& thing) { return !IsReplaced(domain, thing, taken); });
    };
    addStanding(ground::scene.loose);
    for (std::size_t slot = 0; slot < 16; ++slot)
        addStanding(domain.LooseAt(slot));
    return things;
}

}  // namespace

/// They are asked for with each step of everybody, and gathered once an update.
std::span<const ground::Thing> Obstacles(const Domain& domain) {
    // The span that is returned looks into this vector and must not be kept beyond the next
    // gathering.
    static std::vector<ground::Thing> things;
    static double gathered = -1;
    if (domain.Farm() == 0) return {};
    if (gathered != library::Seconds()) {
        gathered = library::Seconds();
        things = Gather(domain);
    }
    return things;
}

}  // namespace buildings
