#pragma once

#include "shop/window/UIShopPanel_Goods.h"

class BuyInfoGroupCtrl;
class Text;

/// The goods of an ordinary shop, of which the player buys as many at a time as they like.
class UIShopPanel_General : public UIShopPanel_Goods {
public:
    void Bind(Binder& bind) override;

protected:
    void onShowPanel(const NewShopInfo& shown) override;
    void OnShopGoodsClicked(int index) override { setSelectItemByGoodsIndex(index); }

    /// The goods are known: from now on they can be bought.
    void ShowGoods();
    void setSelectItemByGoodsIndex(int goodsIndex);
    void setSelectItemByShopListPKey(std::int32_t key) { setSelectItemByGoodsIndex(IndexOf(key)); }
    /// The player has other things now, or has chosen other goods.
    void updatePanel();
    virtual void ShowSelected(const NewShopGoods& goods);
    /// The village sells them, and not the player's guild.
    virtual bool IsGeneral() const { return true; }

    Ref<BuyInfoGroupCtrl> buyInfoGroupCtrl;

private:
    void HandleBuyGoodSucceeded(const OnBuyGoodSucceeded& bought);
    void HandleUpdateItemRelated() { updatePanel(); }
    void onBtnClick_AddCount();
    void onBtnClick_SubCount();
    void onBtnClick_BuyShopItem();

    Ref<Text> _nothingObj;
};
