/*
 * Finds the price of one item by way of the ItemPrice row that its ItemBuyPriceId points to.
 * Buying and selling share FindPrice and differ only in the function they hand it, which picks the
 * price for a currency out of the row. The overloads by key fetch the item first and pass it to
 * the ones that take a row.
 */
#include "data/resources/ItemPrices.h"

#include "data/GameDataManager.h"
#include "data/rows/Prices.h"
#include "engine/core/Log.h"

using Protocol::eCurrencyType;

namespace {

// An empty result, unlike a price of 0, tells FindPrice that the currency isn't supported, so that
// it gets logged.
std::optional<std::int32_t> SellPrice(const ItemPrice& row, eCurrencyType currency) {
    if (currency != eCurrencyType::Coin) return std::nullopt;
    return row.ItemCoinSellPrice;
}

std::int32_t FindPrice(const Itemlist& item, eCurrencyType currency,
                       std::optional<std::int32_t> (*priceIn)(const ItemPrice&, eCurrencyType)) {
    const auto row = GameDataManager::GetData<ItemPrice>(item.ItemBuyPriceId, Key::Any, false);
    if (!row) {
        Log::Error("指定的物品找不到對應的 ItemPrice 資料：{} => {}", item.Pkey, item.ItemBuyPriceId);
        return 0;
    }
    const auto price = priceIn(*row, currency);
    if (!price) Log::Error("例外的幣別：{}", static_cast<std::uint32_t>(currency));
    return price.value_or(0);
}

}  // namespace

std::int32_t BuyItemUtility::GetItemBuyPrice(const Itemlist& itemData, eCurrencyType currentType) {
    return FindPrice(itemData, currentType, &Prices::BuyPrice);
}
std::int32_t BuyItemUtility::GetItemBuyPrice(std::int32_t itemDataKey, eCurrencyType currentType) {
    const auto item = GameDataManager::GetData<Itemlist>(itemDataKey, Key::Any);
    // An unknown item ends here with 0 and never reaches FindPrice or its log lines.
    return item ? GetItemBuyPrice(*item, currentType) : 0;
}
std::int32_t BuyItemUtility::GetItemSellPrice(const Itemlist& itemData, eCurrencyType currentType) {
    return FindPrice(itemData, currentType, &SellPrice);
}
std::int32_t BuyItemUtility::GetItemSellPrice(std::int32_t itemDataKey, eCurrencyType currentType) {
    const auto item = GameDataManager::GetData<Itemlist>(itemDataKey, Key::Any);
    return item ? GetItemSellPrice(*item, currentType) : 0;
}
