// For trying purchases while no window sells or asks for anything: `buy 10103 5` buys five times from that
// line of `ShopList`, `enlarge` asks for what a larger warehouse costs.

#include <sstream>

#include "data/TableTool.h"
#include "engine/script/Script.h"
#include "player/PlayerData.h"
#include "player/items/WarehouseExpansion.h"
#include "shop/buying/BuyItemUtility.h"

[[maybe_unused]] static const bool registered = [] {
    Script::AddCommand("buy", [](const std::string& rest) {
        std::istringstream numbers(rest);
        std::int32_t goods = 0, count = 1;
        numbers >> goods >> count;
        BuyItemUtility::CheckAndDirectBuyItem(true, TableTool<ShopList>::MakeFullID(goods), count, true, {});
    });
    Script::AddCommand("enlarge", [](const std::string&) {
        PlayerData::Of<WarehouseExpansion>().OpenUnlockWarehouseConfirmBox();
    });
    return true;
}();
