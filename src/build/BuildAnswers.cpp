// What the game library answers when the player builds.

#include "build/window/BuildingCosts.h"
#include "events/BuildingEvents.h"
#include "events/ZOREvent.h"
#include "render/GlobalFX.h"
#include "world/World.h"
#include "world/domain/Building.h"
#include "world/domain/BuildingFocus.h"
#include "world/domain/Domain.h"

namespace {

/// It stands. The player goes on placing as long as there is enough for one more.
void OnBuilt(std::int32_t) {
    Log::Info("A_BuildingCS");
    // Nothing happens without a domain or a building in focus, or while the material still
    // suffices. Otherwise the focus is removed before the event is raised, so listeners find the
    // placing already over.
    const Domain* domain = Domain::GetCurDomain();
    const Building* placed = domain ? domain->Focus().FocusBuilding() : nullptr;
    if (!placed || CheckBuildMaterial(placed->BuildingPkey)) return;
    domain->Focus().RemoveFocus(true);
    ZOREvent::Raise(OnBuildingPlacingEnded{});
}

void ShowLevelUp(Building* building) {
    constexpr std::int32_t sparks = 40;
    // The sparks need the place of the model, and there may be no building to take it from.
    if (building) GlobalFX::PlayFX(sparks, building->ModelRoot()->transform.Position());
}

// Listeners hear of the new level at once, but the effect waits until the building has loaded,
// because ShowLevelUp reads its model's place.
void OnLevelUp(std::uint64_t building) {
    ZOREvent::Raise(OnBuildingLevelUp{building});
    Domain::SetOnBuildingLoadFinish(building, &ShowLevelUp);
}

// The library reaches these functions by the names given here, so a name must stay as the library
// has it. For the two Show entries any number but 0 means show.
REACHED_BY_LIBRARY(World) {
    table.Function("A_BuildingCS", &OnBuilt);
    table.Function("A_LevelUpCS", &OnLevelUp);
    table.Function("UpdateBuildingStorageUI",
                   [](std::int32_t) { ZOREvent::Raise(OnBuildingStorageChanged{}); });
    table.Function("UpdateBuildingCreateUI", [](std::int32_t) { ZOREvent::Raise(OnBuildingListChanged{}); });
    table.Function("ShowUIBuildingAvatar",
                   [](std::int32_t show) { ZOREvent::Raise(RequestBuildingLooks{show != 0}); });
    table.Function("ShowUIBuildingBlockMask",
                   [](std::int32_t show) { ZOREvent::Raise(RequestBuildingBlockMask{show != 0}); });
}

}  // namespace
