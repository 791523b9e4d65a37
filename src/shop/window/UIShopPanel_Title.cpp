/*
 * Fills the window's title with the shop's name and with counters for the currencies its goods
 * cost. The number of counters is fixed by the bound items, so they are dealt out by priority and
 * those left over are hidden.
 */
#include "shop/window/UIShopPanel_Title.h"

#include <set>

#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "engine/ui/graphics/Text.h"
#include "ui/widgets/UIShopPlayerCurrencyValueItem.h"

COMPONENT(UIShopPanel_Title);

using Protocol::eCurrencyType;

void UIShopPanel_Title::Bind(Binder& bind) {
    BIND_FIELDS(bind, _titleText, _displayCurrencyItems);
}

void UIShopPanel_Title::onShowPanel(const Param& shown) {
    _titleText->SetText(StringReader::GetString(shown.shopInfo.ShopName));
    updatePanelDeploy(shown.shopGoods);
}

void UIShopPanel_Title::updatePanelDeploy(const std::vector<NewShopGoods>& goods) {
    using enum eCurrencyType;
    constexpr std::array _ShowCurrencyTypePriority{Cash,     Coin,      Coupon,      TradeGrass,
                                                   TradeIce, TradeSand, DailyActive, GuildCoin};
    std::set<eCurrencyType> needed;
    for (const NewShopGoods& good : goods)
        needed.insert(eCurrencyType(good.ShopTableData.MoneyType));
    std::size_t used = 0;
    for (const eCurrencyType currency : _ShowCurrencyTypePriority) {
        // Erasing both tests for the currency and strikes it off, so what is left in needed at the
        // end has no place in the priority list.
        if (needed.erase(currency) == 0) continue;
        if (used == _displayCurrencyItems.size()) {
            Log::Error("使用的貨幣類型超過 {} 個，無法顯示：{}", used, TextOf(currency));
            // Going on instead of stopping logs each currency that finds no counter and strikes it
            // off as well.
            continue;
        }
        UIShopPlayerCurrencyValueItem& counter = *_displayCurrencyItems[used++];
        counter.setData(currency);
        counter.object->SetActive(true);
    }
    for (const eCurrencyType currency : needed)
        Log::Error("例外的貨幣類型：{}", TextOf(currency));
    // These counters may still be on from the shop shown before.
    for (; used < _displayCurrencyItems.size(); ++used)
        _displayCurrencyItems[used]->object->SetActive(false);
}
