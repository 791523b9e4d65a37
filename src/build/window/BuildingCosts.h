#pragma once

#include <cstdint>
#include <vector>

#include "data/resources/RowGroups.h"

/// What it costs to build one, in the order in which it is shown: up to three items, then coins and diamonds
/// by the items that stand for them.
std::vector<ItemCount> CostsOf(const BuildingListList& building);

/// Whether the player has all that the building costs.
bool CheckBuildMaterial(std::int32_t pkey);
