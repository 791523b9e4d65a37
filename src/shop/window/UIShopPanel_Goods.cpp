/*
 * Keeps the list of goods and the chosen line that the shop's pages share. The scroll list has its
 * cells filled by OnScrollItemUpdated, and a tap on a cell goes to the page's own
 * OnShopGoodsClicked. Derived pages fill goodsList themselves and choose a line through Select,
 * which turns an index outside the list into -1.
 */
#include "shop/window/UIShopPanel_Goods.h"

#include <algorithm>

#include "engine/ui/UIRect.h"
#include "events/FlyToRequests.h"
#include "events/ZOREvent.h"
#include "shop/window/UIShopNewItem.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/lists/InfiniteScrollBase.h"

void UIShopPanel_Goods::Bind(Binder& bind) {
    BIND_FIELDS(bind, _scrollShopItem, _shopItemDefault);
}

void UIShopPanel_Goods::initPanel(UIShopNew& window) {
    UIShopPanel_Abstract::initPanel(window);
    _scrollShopItem->Initial({this, &UIShopPanel_Goods::OnScrollItemUpdated}, 0, _shopItemDefault);
    // The cells are reused while scrolling, so one handler for each, set right after Initial, is
    // enough; a cell passes on the index it shows when it is tapped.
    for (const UIRect* cell : _scrollShopItem->GetInstantateItems())
        ItemOf<UIShopNewItem>(*cell->object).SetClickEvent({this, &UIShopPanel_Goods::OnShopGoodsClicked});
}

void UIShopPanel_Goods::Select(int goodsIndex) {
    const bool isThere = goodsIndex >= 0 && goodsIndex < static_cast<int>(goodsList.size());
    selectGoodsIndex = isThere ? goodsIndex : -1;
}

int UIShopPanel_Goods::IndexOf(std::int32_t shopListPKey) const {
    const auto found = std::ranges::find(goodsList, shopListPKey, &NewShopGoods::ShopListPKey);
    return found == goodsList.end() ? -1 : static_cast<int>(found - goodsList.begin());
}

const NewShopGoods* UIShopPanel_Goods::selectGoodsData() const {
    // The pointer leads into goodsList and holds only until that list is replaced or sorted.
    return selectGoodsIndex < 0 ? nullptr : &goodsList[selectGoodsIndex];
}

void UIShopPanel_Goods::OnScrollItemUpdated(int index, Object& cell) {
    const bool isThere =
        index >= 0 && index < static_cast<int>(goodsList.size()) && goodsList[index].ShopListPKey != 0;
    cell.SetActive(isThere);
    if (!isThere) return;
    const NewShopGoods& goods = goodsList[index];
    ItemOf<UIShopNewItem>(cell).SetInfo(index, goods, index == selectGoodsIndex, IsLocked(goods));
}

void UIShopPanel_Goods::TellBought(std::int32_t goodsPKey) const {
    constexpr std::int32_t bought = 1880025;
    for (const UIRect* cell : _scrollShopItem->GetInstantateItems()) {
        const auto& item = ItemOf<UIShopNewItem>(*cell->object);
        // A hidden cell still has the key of the goods it last showed, so the key alone doesn't
        // prove that they are in view.
        if (!cell->object->IsShownItself() || item.GoodsPKey() != goodsPKey) continue;
        RequestFlyObject goods;
        goods.ItemPKey = item.ItemPKey();
        goods.FlyObjPositionType = eFlyObjPositionType::UIObj;
        goods.FromPosition = item.IconPosition();
        goods.FlyEndType = eFlyEndType::ShopBag;
        ZOREvent::Raise(goods);
        break;
    }
    UIPromptMessage::CenterMsg(bought);
}
