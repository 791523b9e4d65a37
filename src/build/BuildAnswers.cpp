// What the game library answers when the player builds.

#include "data/GameDataManager.h"
#include "data/resources/RowGroups.h"
#include "events/BuildingEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "render/GlobalFX.h"
#include "ui/confirm/CheckItemCostUtility.h"
#include "world/World.h"
#include "world/domain/Building.h"
#include "world/domain/BuildingFocus.h"
#include "world/domain/Domain.h"

namespace {

bool CanPayForOneMore(const Building& building) {
    const auto row = building.Row();
    if (!row) return false;
    std::vector<ResData> costs;
    for (const ItemCount& item : ItemsOf(*row))
        if (item.pkey != 0) costs.push_back(ResData::NewItem(item.pkey, item.count, false));
    constexpr std::int32_t coin = 51, diamond = 53;
    if (row->BuildingCoinBuyPrice > 0)
        costs.push_back(ResData::NewItem(coin, row->BuildingCoinBuyPrice, true));
    if (row->BuildingCashBuyPrice > 0)
        costs.push_back(ResData::NewItem(diamond, row->BuildingCashBuyPrice, true));
    return CheckItemCostUtility::JustCheck(costs);
}

/// It stands. The player goes on placing as long as there is enough for one more.
void OnBuilt(std::int32_t) {
    Log::Info("A_BuildingCS");
    const Domain* domain = Domain::GetCurDomain();
    const Building* placed = domain ? domain->Focus().FocusBuilding() : nullptr;
    if (!placed || CanPayForOneMore(*placed)) return;
    domain->Focus().RemoveFocus(true);
    ZOREvent::Raise(OnBuildingPlacingEnded{});
}

void ShowLevelUp(Building* building) {
    constexpr std::int32_t sparks = 40;
    if (building) GlobalFX::PlayFX(sparks, building->ModelRoot()->transform.Position());
}

void OnLevelUp(std::uint64_t building) {
    ZOREvent::Raise(OnBuildingLevelUp{building});
    Domain::SetOnBuildingLoadFinish(building, &ShowLevelUp);
}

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
