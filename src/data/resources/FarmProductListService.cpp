/*
 * Answers whether some crop yields an item by looking for one FarmProductList row whose
 * HarvestItem equals the key.
 */
#include "data/resources/FarmProductListService.h"

#include "data/GameDataManager.h"
#include "data/rows/ProductionRows.h"

bool FarmProductListService::containHarvestItem(std::int32_t itemListPKey) {
    const auto yields = [&](const FarmProductList& crop) { return crop.HarvestItem == itemListPKey; };
    return GameDataManager::FirstRow<FarmProductList>(yields).has_value();
}
