// Nobody walks through buildings.

#include <array>
#include <cmath>
#include <map>
#include <vector>

#include "data/rows/BuildingsRows.h"
#include "ivra/core/Library.h"
#include "ivra/world/Buildings.h"
#include "ivra/world/Domain.h"

namespace buildings {
namespace {

/// Kinds of `BuildingConnectType`
enum Joins { Alone, Block, Tile, Rotated, WayTile, WayBlock };

bool IsFence(std::int32_t joins) {
    return joins == Block || joins == Rotated || joins == WayBlock;
}

Vector2 MiddleOf(const Domain& domain, const Footprint& cells) {
    const Vector3 middle =
        domain.CornerOf({2 * cells.corner.x + cells.Width(), 2 * cells.corner.y + cells.Depth()}, 2);
    return {middle.x, middle.z};
}

std::vector<ground::Thing> Gather(const Domain& domain) {
    std::vector<ground::Thing> things;
    std::map<std::pair<std::int32_t, std::int32_t>, Vector2> posts;  // by their cells
    for (const UpdateBuilding& building : Here()) {
        const BuildingListList* row = IsStored(building) ? nullptr : RowOf(building);
        if (!row || row->BuildingConnectType == Tile || row->BuildingConnectType == WayTile) continue;
        const Footprint cells = CellsOf(domain, building);
        const Vector2 middle = MiddleOf(domain, cells);
        if (IsFence(row->BuildingConnectType)) {
            things.push_back({middle, 0.2f, Vector2(0), true});
            posts[{cells.corner.x, cells.corner.y}] = middle;
            continue;
        }
        Footprint oneCellOn = cells;
        ++oneCellOn.corner.x;
        const Vector2 x = MiddleOf(domain, oneCellOn) - middle, z(-x.y, x.x);  // a cell along each axis
        const float tile = 1.0f / Domain::tilesOfCell;
        const float width = cells.Width() / 2.0f - tile, depth = cells.Depth() / 2.0f - tile;
        const float radius = std::min(width, depth);
        things.push_back({middle, radius * std::hypot(x.x, x.y),
                          width > depth ? x * (width - radius) : z * (depth - radius)});
    }
    for (const auto& [cell, middle] : posts) {
        for (const auto& next :
             {std::pair(cell.first + 1, cell.second), std::pair(cell.first, cell.second + 1)}) {
            const auto other = posts.find(next);
            if (other == posts.end()) continue;
            things.push_back({(middle + other->second) / 2.0f, 0.2f, (other->second - middle) / 2.0f, true});
        }
    }
    return things;
}

}  // namespace

/// They are asked for with each step of everybody, and gathered once an update.
std::span<const ground::Thing> Obstacles(const Domain& domain) {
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
