/*
 * Declares the page of rides, which can filter and sort its goods again while it is shown and
 * carries the chosen ride over by its key.
 */
#pragma once

#include <optional>

#include "shop/window/UIShopPanel_Goods.h"

class UIShopRideGoods;

/// Rides, one of each: first those that the player may still buy.
class UIShopPanel_Ride : public UIShopPanel_Goods {
public:
    void initPanel(UIShopNew& window) override;
    void Bind(Binder& bind) override;

protected:
    void onShowPanel(const NewShopInfo& shown) override;
    void onHidePanel() override;
    void OnShopGoodsClicked(int index) override { setSelectItemByGoodsIndex(index, true); }

private:
    void updateList(bool resteToBegining);
    void setSelectItemByGoodsIndex(int goodsIndex, bool updateView);
    void setSelectItemByShopListPKey(std::int32_t key, bool updateView) {
        setSelectItemByGoodsIndex(IndexOf(key), updateView);
    }
    void updatePanel();
    void HandleBuyRideFinish();
    void onBtnClick_BuyShopItem();

    Ref<UIShopRideGoods> _detailGroup;
    // onShowPanel has to fill it before updateList runs, which filters it again after a new level
    // or a purchase.
    std::optional<NewShopInfo> playerShopInfoData;
};
