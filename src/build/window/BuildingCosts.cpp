/*
 * Turns a building's row into a list of prices and holds that list against what the player has.
 */
#include "build/window/BuildingCosts.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/rows/BuildingsRows.h"

std::vector<ItemCount> CostsOf(const BuildingListList& building) {
    std::vector<ItemCount> costs;
    const auto add = [&](ItemCount cost) {
        // An entry without an item or with a count of zero is left out, so a free building gives
        // an empty list.
        if (cost.pkey != 0 && cost.count != 0) costs.push_back(cost);
    };
    for (const ItemCount& item : ItemsOf(building))
        add(item);
    add({Reward::COIN_ITEM_PKEY, building.BuildingCoinBuyPrice});
    add({Reward::DIAMOND_ITEM_PKEY, building.BuildingCashBuyPrice});
    return costs;
}

bool CheckBuildMaterial(std::int32_t pkey) {
    const auto building = GameDataManager::GetData<BuildingListList>(pkey, Key::Full);
    const auto isThere = [](const ItemCount& cost) {
        return std::int64_t{Reward::GetPlayerHaveNum(cost.pkey)} >= cost.count;
    };
    // An unknown key gives false, while an empty list of costs passes.
    return building && std::ranges::all_of(CostsOf(*building), isThere);
}
