// A music flower plays its note when the player steps on its cell.

#include "data/rows/BuildingsRows.h"
#include "ivra/core/Twin.h"
#include "ivra/world/BuildingState.h"
#include "ivra/world/Domain.h"
#include "protocol/enums/BuildingType.h"

namespace {

void UpdateMusicFlower(Twin&, std::uint64_t&, Vector3& place) {
    // Kept between calls, so that a flower sounds once when its cell is entered and not with each
    // update while the player stands on it.
    static GridPosition last{-1, -1};
    for (const Domain* domain : Domain::all) {
        const GridPosition cell = domain->CellAt(place);
        if (!domain->Has(cell)) continue;
        if (cell.x == last.x && cell.y == last.y) return;
        // Remembered before it is known whether a flower is here: stepping onto a plain cell and
        // back again makes the flower play once more.
        last = cell;
        const UpdateBuilding* flower = buildings::At(*domain, cell);
        const auto* row = flower ? buildings::RowOf(*flower) : nullptr;
        if (!row || eBuildingType{row->BuildingType} != eBuildingType::MusicFlower) return;
        if (const Twin* twin = buildings::FindTwinOf(flower->DomainObjectId))
            twin->Call("PlayMusicFlowerCS", std::int32_t{0});
        return;
    }
}

TWIN_FUNCTIONS(World, MusicFlowers) {
    twins.Function("UpdateMusicFlower", &UpdateMusicFlower);
}

}  // namespace
