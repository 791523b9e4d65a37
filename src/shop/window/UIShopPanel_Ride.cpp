/*
 * Shows a shop's rides in a list and the chosen one in a detail group. updateList filters the
 * stored shop again, sorts it and finds the chosen ride by its key, while updatePanel redraws the
 * details; events about rides, storages and the player's level call one or both. Rides are bought
 * one at a time, and when the player's rides are refreshed the page goes back to the first line.
 */
#include "shop/window/UIShopPanel_Ride.h"

#include <algorithm>

#include "data/resources/PlayerHas.h"
#include "engine/input/Input.h"
#include "events/PartnerEvents.h"
#include "events/PlayerEvents.h"
#include "events/RenderRequests.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/partners/PlayerPartners.h"
#include "shop/UIShopNew.h"
#include "shop/window/UIShopRideGoods.h"
#include "ui/lists/InfiniteScrollBase.h"

COMPONENT(UIShopPanel_Ride);

void UIShopPanel_Ride::Bind(Binder& bind) {
    UIShopPanel_Goods::Bind(bind);
    BIND_FIELDS(bind, _detailGroup);
    BIND_HANDLERS(bind, onBtnClick_BuyShopItem);
}

void UIShopPanel_Ride::initPanel(UIShopNew& window) {
    UIShopPanel_Goods::initPanel(window);
    _detailGroup->InitRenderTexture();
}

void UIShopPanel_Ride::onShowPanel(const NewShopInfo& shown) {
    playerShopInfoData = shown;
    updateList(true);
    setSelectItemByGoodsIndex(0, true);
    ZOREvent::Register<OnPlayerPartnerRefresh>(WhileShowing(), [this] { HandleBuyRideFinish(); });
    // Until what was bought is the player's ride it lies in a storage.
    ZOREvent::Register<OnStorageItemModified>(WhileShowing(), [this] { updatePanel(); });
    ZOREvent::Register<OnLevelChanged>(WhileShowing(), [this] {
        updateList(false);
        updatePanel();
    });
}

void UIShopPanel_Ride::onHidePanel() {
    ZOREvent::Raise(RequestCancelRender3DModel{});
}

/// What the player has already stands last, and below it what lies in a storage.
static int OrderOf(const NewShopGoods& goods) {
    if (PlayerData::Of<PlayerPartners>().CheckHasPartnerByPKey(goods.ItemTableData.Variable01)) return 1;
    return PlayerHas(Owned::Item, goods.ShopTableData.ItemId) > 0 ? 2 : 0;
}

void UIShopPanel_Ride::updateList(bool resteToBegining) {
    // Read before the list is replaced, as the index alone could mean another ride after the
    // sorting.
    const std::int32_t selected = selectGoodsData() ? selectGoodsData()->ShopListPKey : 0;
    goodsList = playerShopInfoData->GetCanShowGoods();
    // Lower ranks come first and equal ones keep the shop's order: ranks 1, 0, 2, 0 for A, B, C, D
    // give B, D, A, C.
    std::ranges::stable_sort(goodsList, {}, &OrderOf);
    // The false matters: with true this would call updateList again, and so on without end.
    if (selected != 0) setSelectItemByShopListPKey(selected, false);
    _scrollShopItem->SetContentSize(static_cast<int>(goodsList.size()));
    resteToBegining ? _scrollShopItem->ResetToBegining() : _scrollShopItem->Refresh();
}

void UIShopPanel_Ride::setSelectItemByGoodsIndex(int goodsIndex, bool updateView) {
    Select(goodsIndex);
    if (!updateView) return;
    updateList(false);
    updatePanel();
}

void UIShopPanel_Ride::updatePanel() {
    const NewShopGoods* goods = selectGoodsData();
    _detailGroup->object->SetActive(goods && _detailGroup->UpdateRideGoodsInfo(*goods));
}

void UIShopPanel_Ride::HandleBuyRideFinish() {
    updateList(false);
    setSelectItemByGoodsIndex(0, true);
    Input::EndTaps();  // on "Buy"
}

void UIShopPanel_Ride::onBtnClick_BuyShopItem() {
    if (const NewShopGoods* goods = selectGoodsData()) shopUI->BuyGoods(true, *goods, 1);
}
