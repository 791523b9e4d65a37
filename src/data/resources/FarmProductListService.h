#pragma once

#include <cstdint>

/// What the crops bring.
namespace FarmProductListService {

/// Some crop yields the item, which is given by its full key.
bool containHarvestItem(std::int32_t itemListPKey);

}  // namespace FarmProductListService
