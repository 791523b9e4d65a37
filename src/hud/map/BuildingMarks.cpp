// Workshops and animal houses with something ready, on the small map.

#include "events/BuildingEvents.h"
#include "events/RegEvent.h"
#include "hud/UIMapInfo.h"
#include "hud/map/UIMiniMap.h"

namespace {

// Null while there is no panel; the handlers below then drop their event.
UIMiniMap* SmallMap() {
    const UIMapInfo* panel = UIMapInfo::Instance();
    return panel ? panel->UIMiniMap.Get() : nullptr;
}

void OnPlaced(const OnBuildingPlaced& building) {
    UIMiniMap* map = SmallMap();
    if (!map) return;
    // A new building is entered without its mark, which waits for OnBuildingReady. For one that
    // was moved only the position is passed on, so nothing is said here about whether it is ready.
    if (building.IsNew)
        map->UpdateBuildingData(building.BuildingID, building.Position, false);
    else
        map->UpdateBuildingPosition(building.BuildingID, building.Position);
}

void OnReady(const OnBuildingReady& building) {
    if (UIMiniMap* map = SmallMap()) map->UpdateBuildingShow(building.BuildingID, building.IsReady);
}

void OnRemoved(const OnBuildingRemoved& building) {
    if (UIMiniMap* map = SmallMap()) map->RemoveBuildingData(building.BuildingID);
}

const RegEvent listeners[] = {&OnPlaced, &OnReady, &OnRemoved};

}  // namespace
