// For trying purchases and what villagers offer: `buy 10103 5` buys five times from that line of `ShopList`,
// `enlarge` asks for what a larger warehouse costs, `shop 104` opens that shop, `exchange 1 2` those
// exchanges, `advert 4` shows one of that type, and after `payment open` or `payment failed` the next payment
// ends like this.

#include <sstream>

#include "android/Payment.h"
#include "buying/BuyItemUtility.h"
#include "buying/adverts/AdMobManager.h"
#include "data/TableTool.h"
#include "engine/core/AtStart.h"
#include "engine/script/Script.h"
#include "player/PlayerData.h"
#include "player/items/WarehouseExpansion.h"
#include "shop/UIShopNew.h"
#include "shop/exchange/UIExchange.h"
#include "ui/UIManager.h"

static std::vector<std::int32_t> NumbersOf(const std::string& rest) {
    std::istringstream words(rest);
    return {std::istream_iterator<std::int32_t>(words), {}};
}

static const AtStart shopCommands([] {
    Script::AddCommand("buy", [](const std::string& rest) {
        std::istringstream numbers(rest);
        std::int32_t goods = 0, count = 1;
        numbers >> goods >> count;
        BuyItemUtility::CheckAndDirectBuyItem(true, TableTool<ShopList>::MakeFullID(goods), count, true, {});
    });
    Script::AddCommand("enlarge", [](const std::string&) {
        PlayerData::Of<WarehouseExpansion>().OpenUnlockWarehouseConfirmBox();
    });
    Script::AddCommand("shop",
                       [](const std::string& rest) { UIManager::OpenUI<UIShopNew>(NumbersOf(rest)); });
    Script::AddCommand("exchange",
                       [](const std::string& rest) { UIManager::OpenUI<UIExchange>(NumbersOf(rest)); });
    Script::AddCommand("advert", [](const std::string& rest) {
        AdMobManager::Instance().ShowRewardedAd(static_cast<eAdType>(NumbersOf(rest).at(0)));
    });
    Script::AddCommand("payment", [](const std::string& rest) {
        Payment::EndNext(rest == "open" ? Payment::End::Open : Payment::End::Failed);
    });
});
