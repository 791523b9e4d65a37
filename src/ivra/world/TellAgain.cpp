/*
 * Sends the client the present state of one building or plot, found by its id. Buildings are
 * looked up first; an id that none of them has counts as a plot's from plots::firstId on. Without
 * a domain that has a farm nothing is sent.
 */
#include "ivra/world/TellAgain.h"

#include <algorithm>

#include "ivra/world/Domain.h"
#include "ivra/world/Plots.h"

namespace {

void TellBuilding(const Domain& farm, const UpdateBuilding& building) {
    const Twin* twin = buildings::FindTwinOf(building.DomainObjectId);
    const bool isStored = buildings::IsStored(building);
    // What the client has is compared with what should be there: a missing building is announced,
    // a stored one that still has a twin is removed, and a stored one without a twin needs
    // nothing. One that is rightly there gets its place and status again.
    if (!twin && !isStored) return buildings::Announce(farm);
    if (twin && isStored) return void(farm.Call("RemoveBuilding", building.DomainObjectId));
    if (!twin) return;
    const Footprint cells = buildings::CellsOf(farm, building);
    twin->Call("SetTransformCS", cells.corner.x, cells.corner.y, cells.turn);
    twin->Call("ShowModelByStatusCS", std::int32_t{building.Status});
}

/// One that isn't there has gone.
void TellPlot(const Domain& farm, std::uint64_t id) {
    const auto& all = plots::TheFarm().all;
    const auto found = std::ranges::find(all, id, &UpdatePlant::DomainObjId);
    UpdatePlant plot;
    plot.DomainId = farm.Farm();
    plot.DomainObjId = id;
    plot.status = ePlantState::Remove;
    farm.Call("UpdatePlant", found == all.end() ? plot : *found);
}

}  // namespace

void TellAgain(std::uint64_t id) {
    const auto farm = std::ranges::find_if(Domain::all, [](const Domain* one) { return one->Farm() != 0; });
    if (farm == Domain::all.end()) return;
    if (const UpdateBuilding* building = buildings::FindHere(id)) return TellBuilding(**farm, *building);
    if (id >= plots::firstId) TellPlot(**farm, id);
}
