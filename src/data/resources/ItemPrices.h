#pragma once

#include <cstdint>

#include "protocol/enums/PlayerEnums.h"

struct Itemlist;

// What one of an item costs and brings. 0, with a line in the log, for an item without prices and for a
// currency that it has none in. Buying itself: `buying/BuyItemUtility.h`.
namespace BuyItemUtility {

std::int32_t GetItemBuyPrice(const Itemlist& itemData, Protocol::eCurrencyType currentType);
std::int32_t GetItemBuyPrice(std::int32_t itemDataKey, Protocol::eCurrencyType currentType);
/// The village pays in coins only.
std::int32_t GetItemSellPrice(const Itemlist& itemData, Protocol::eCurrencyType currentType);
std::int32_t GetItemSellPrice(std::int32_t itemDataKey, Protocol::eCurrencyType currentType);

}  // namespace BuyItemUtility
