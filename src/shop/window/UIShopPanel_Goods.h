#pragma once

#include <vector>

#include "buying/PlayerShop.h"
#include "engine/core/Binder.h"
#include "shop/window/UIShopPanel_Abstract.h"

class InfiniteScrollVertical;
class UIShopNewItem;
struct OnBuyGoodSucceeded;

/// A page of the shop window: a list of goods, of which one is chosen.
class UIShopPanel_Goods : public UIShopPanel_Abstract<NewShopInfo> {
public:
    void initPanel(UIShopNew& window) override;
    const std::vector<NewShopGoods>& goods() const { return goodsList; }

    void Bind(Binder& bind) override;

protected:
    virtual void OnShopGoodsClicked(int index) = 0;
    /// The guild has to open these goods first.
    virtual bool IsLocked(const NewShopGoods&) const { return false; }

    /// -1, and no goods, for an index outside the list.
    void Select(int goodsIndex);
    /// The first line with that key; -1 for none.
    int IndexOf(std::int32_t shopListPKey) const;
    /// The chosen goods; null for none.
    const NewShopGoods* selectGoodsData() const;
    /// Something has been bought: it flies to the bag, if it can be seen, and the player is told.
    void TellBought(std::int32_t goodsPKey) const;

    Ref<InfiniteScrollVertical> _scrollShopItem;
    std::vector<NewShopGoods> goodsList;
    int selectGoodsIndex = -1;

private:
    void OnScrollItemUpdated(int index, Object& cell);

    Ref<Object> _shopItemDefault;
};
