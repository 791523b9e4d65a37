/*
 * Runs the page of an ordinary shop: a list of goods, with the details of the chosen ones and the
 * count to buy. Showing it filters the goods, then ShowGoods selects the first line and registers
 * for the events that call for a redraw. Taps on a line and those events end in updatePanel, which
 * draws list and details from goodsList and selectGoodsIndex. The guild's page reuses these steps
 * but fetches and shows its goods in its own way.
 */
#include "shop/window/UIShopPanel_General.h"

#include <algorithm>

#include "data/StringReader.h"
#include "engine/ui/graphics/Text.h"
#include "events/PlayerEvents.h"
#include "events/ShopEvents.h"
#include "events/ZOREvent.h"
#include "shop/UIShopNew.h"
#include "shop/window/BuyInfoGroupCtrl.h"
#include "ui/lists/InfiniteScrollBase.h"

COMPONENT(UIShopPanel_General);

void UIShopPanel_General::Bind(Binder& bind) {
    UIShopPanel_Goods::Bind(bind);
    BIND_FIELDS(bind, _nothingObj, buyInfoGroupCtrl);
    BIND_HANDLERS(bind, onBtnClick_AddCount, onBtnClick_SubCount, onBtnClick_BuyShopItem);
}

/// The level from which on there is something; 0 when that isn't a question of the player's level.
static std::int32_t OpeningLevel(const NewShopInfo& shop) {
    // 0 stands for no level found yet, so the first one is taken as it is and later ones can just
    // lower it: 12, then 8, then 20 gives 8.
    std::int32_t level = 0;
    for (const NewShopGoods& goods : shop.ShopGoods)
        if (goods.ShowGoodsLimit && goods.ShowGoodsLimit->LimitType == LimitCheckType::PlayerLevel)
            level =
                level == 0 ? goods.ShowGoodsLimit->LimitNum : std::min(level, goods.ShowGoodsLimit->LimitNum);
    return level;
}

void UIShopPanel_General::onShowPanel(const NewShopInfo& shown) {
    constexpr std::int32_t nothingToday = 1780013, fromLevel = 1780017;
    const std::int32_t level = OpeningLevel(shown);
    _nothingObj->SetText(level > 0 ? StringReader::GetString(fromLevel, level)
                                   : StringReader::GetString(nothingToday));
    goodsList = shown.GetCanShowGoods();
    ShowGoods();
    // A new level may bring out more.
    ZOREvent::Register<OnLevelChanged>(WhileShowing(), [this, shown] {
        // The key is read while the old list still stands, because the same index may mean other
        // goods in the new one.
        const std::int32_t chosen = selectGoodsData() ? selectGoodsData()->ShopListPKey : 0;
        goodsList = shown.GetCanShowGoods();
        Select(IndexOf(chosen));  // so many of them as before
        _scrollShopItem->SetContentSize(static_cast<int>(goodsList.size()));
        setSelectItemByGoodsIndex(std::max(selectGoodsIndex, 0));
        shopUI->ShowTitle(shown, goodsList);
    });
}

void UIShopPanel_General::ShowGoods() {
    selectGoodsIndex = -1;
    _scrollShopItem->SetContentSize(static_cast<int>(goodsList.size()));
    _scrollShopItem->ResetToBegining();
    setSelectItemByGoodsIndex(0);
    ZOREvent::Register<OnBuyGoodSucceeded>(
        WhileShowing(), [this](const OnBuyGoodSucceeded& bought) { HandleBuyGoodSucceeded(bought); });
    ZOREvent::Register<OnStorageItemModified>(WhileShowing(), [this] { HandleUpdateItemRelated(); });
    // Work on the farm goes on behind the store.
    ZOREvent::Register<OnLevelChanged>(WhileShowing(), [this] { updatePanel(); });
}

void UIShopPanel_General::HandleBuyGoodSucceeded(const OnBuyGoodSucceeded& bought) {
    TellBought(bought.PKeyShopGoods);
    updatePanel();
}

void UIShopPanel_General::setSelectItemByGoodsIndex(int goodsIndex) {
    const int before = selectGoodsIndex;
    Select(goodsIndex);
    updatePanel();
    // A tap on the line already chosen keeps the count, and an empty list, where the index stays
    // -1, sets none.
    if (selectGoodsIndex >= 0 && selectGoodsIndex != before) buyInfoGroupCtrl->setBuyCount(1);
}

void UIShopPanel_General::updatePanel() {
    _nothingObj->object->SetActive(goodsList.empty());
    if (goodsList.empty()) return buyInfoGroupCtrl->showEmpty();
    _scrollShopItem->Refresh();
    if (const NewShopGoods* goods = selectGoodsData())
        ShowSelected(*goods);
    else
        buyInfoGroupCtrl->showBg();
}

void UIShopPanel_General::ShowSelected(const NewShopGoods& goods) {
    buyInfoGroupCtrl->showFullInfo(goods);
}

// Buttons

void UIShopPanel_General::onBtnClick_AddCount() {
    buyInfoGroupCtrl->addCount();
}

void UIShopPanel_General::onBtnClick_SubCount() {
    buyInfoGroupCtrl->subCount();
}

void UIShopPanel_General::onBtnClick_BuyShopItem() {
    if (const NewShopGoods* goods = selectGoodsData())
        shopUI->BuyGoods(IsGeneral(), *goods, buyInfoGroupCtrl->buyCount());
}
