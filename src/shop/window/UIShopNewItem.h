#pragma once

#include <optional>
#include <string>

#include "buying/PlayerShop.h"
#include "engine/core/Binder.h"
#include "engine/input/Pointer.h"

class AutoRawImage;
class Text;

/// One line of a shop's goods: its price, or why it can't be bought.
class UIShopNewItem : public Component, public TakesClick {
public:
    void SetInfo(int index, const NewShopGoods& goods, bool isSelected, bool isLock);
    void SetClickEvent(Callback<void(int)> clicked) { clickAction = std::move(clicked); }

    /// 0 while it shows none.
    std::int32_t GoodsPKey() const { return ShopGood ? ShopGood->ShopListPKey : 0; }
    /// Where the goods begin to fly to the bag.
    Vector3 IconPosition() const;
    std::int32_t ItemPKey() const { return ShopGood ? ShopGood->ShopTableData.ItemId : 0; }

    void Click(PointerEvent&) override { clickAction(_itemIndex); }
    void Bind(Binder& bind) override;

private:
    void SetItemIcon(const std::string& path);
    void setPrice(std::int32_t spendType);
    void setCanNotBuyMsg();
    void ShowWhyNot(const std::string& why);
    static void ShowBadge(Object* badge, Text* text, const char* missing, std::uint32_t number, bool isShown);

    Ref<AutoRawImage> _itemIconRawImage, _itemSpendTypeRawImage;
    Ref<Text> _itemSellNumText, _notEnoughText;
    Ref<Object> _selectedObj, _itemPriceObj, _notEnoughObj;
    // These may be missing
    Ref<Object> _itemBuyCountObj, _itemBuyStackPerTimeObj, _lockObj;
    Ref<Text> _itemBuyCountText;         // purchases that are left
    Ref<Text> _itemBuyStackPerTimeText;  // things that one purchase brings

    std::optional<NewShopGoods> ShopGood;
    int _itemIndex = 0;
    Callback<void(int)> clickAction;
};
