#include "shop/window/UIShopPanel_General.h"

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

void UIShopPanel_General::onShowPanel(const NewShopInfo& shown) {
    goodsList = shown.GetCanShowGoods();
    ShowGoods();
}

void UIShopPanel_General::ShowGoods() {
    selectGoodsIndex = -1;
    _scrollShopItem->SetContentSize(static_cast<int>(goodsList.size()));
    _scrollShopItem->ResetToBegining();
    setSelectItemByGoodsIndex(0);
    ZOREvent::Register<OnBuyGoodSucceeded>(WhileShowing(), [this](const OnBuyGoodSucceeded& bought) {
        TellBought(bought.PKeyShopGoods);
        updatePanel();
    });
    ZOREvent::Register<OnStorageItemModified>(WhileShowing(),
                                              [this](const OnStorageItemModified&) { updatePanel(); });
}

void UIShopPanel_General::setSelectItemByGoodsIndex(int goodsIndex) {
    const int before = selectGoodsIndex;
    Select(goodsIndex);
    updatePanel();
    if (selectGoodsIndex >= 0 && selectGoodsIndex != before) buyInfoGroupCtrl->setBuyCount(1);
}

void UIShopPanel_General::updatePanel() {
    _nothingObj->SetActive(goodsList.empty());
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
