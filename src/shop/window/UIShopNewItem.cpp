/*
 * Fills one reusable cell of a goods list from a copy of the goods it is handed. SetInfo stores
 * that copy first, as setPrice and setCanNotBuyMsg read it back, then opens either the price box
 * or the box with the reason why the goods can't be bought. The badges, the mark of the chosen
 * line and the lock don't depend on that choice.
 */
#include "shop/window/UIShopNewItem.h"

#include <fmt/format.h>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/PlayerHas.h"
#include "data/resources/ResData.h"
#include "engine/core/Log.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "player/partners/PlayerPartners.h"
#include "ui/look/AutoRawImage.h"

COMPONENT(UIShopNewItem);

void UIShopNewItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, _itemIconRawImage, _itemSpendTypeRawImage, _itemSellNumText, _notEnoughText,
                _selectedObj, _itemPriceObj, _notEnoughObj, _itemBuyCountObj, _itemBuyStackPerTimeObj,
                _lockObj, _itemBuyCountText, _itemBuyStackPerTimeText);
}

Vector3 UIShopNewItem::IconPosition() const {
    return _itemIconRawImage->object->transform.Position();
}

void UIShopNewItem::SetItemIcon(const std::string& path) {
    _itemIconRawImage->Reload(path);
}

void UIShopNewItem::SetInfo(int index, const NewShopGoods& goods, bool isSelected, bool isLock) {
    constexpr std::int32_t hasRide = 1880026, hasItem = 1880032;
    _itemIndex = index;
    ShopGood = goods;
    SetItemIcon(goods.ItemTableData.ItemIcon._String());
    if (_lockObj) _lockObj->SetActive(isLock);
    // Both boxes close first, since a cell that scrolls on to other goods still has the state of
    // the last ones; the chain below opens one of them again.
    _itemPriceObj->SetActive(false);
    _notEnoughObj->SetActive(false);

    const auto shop = GameDataManager::GetData<ShopInfo>(goods.ShopTableData.ShopId, Key::Full);
    const bool sellsRides = shop && static_cast<ShopType>(shop->ShopType) == ShopType::RideShop;
    // The order picks the reason when several hold: a failed limit goes before a ride the player
    // has, and that before one that still lies in a storage.
    if (!goods.checkBuyLimit())
        setCanNotBuyMsg();
    else if (sellsRides &&
             PlayerData::Of<PlayerPartners>().CheckHasPartnerByPKey(goods.ItemTableData.Variable01))
        ShowWhyNot(StringReader::GetString(hasRide));
    else if (sellsRides && PlayerHas(Owned::Item, goods.ShopTableData.ItemId) > 0)
        ShowWhyNot(StringReader::GetString(hasItem));
    else
        setPrice(goods.ShopTableData.MoneyType);

    // A negative stack becomes 0 before the cast, which would turn -1 into 4294967295. The badge
    // shows from 2 on, so a single thing has none.
    const auto stack = static_cast<std::uint32_t>(std::max(goods.ShopTableData.ItemStack, 0));
    ShowBadge(_itemBuyCountObj, _itemBuyCountText, "_itemBuyCountText", goods.AvailableBuyTimes,
              goods.HasLimitTimes);
    ShowBadge(_itemBuyStackPerTimeObj, _itemBuyStackPerTimeText, "_itemBuyStackPerTimeText", stack,
              stack >= 2);
    _selectedObj->SetActive(isSelected);
}

void UIShopNewItem::ShowBadge(Object* badge, Text* text, const char* missing, std::uint32_t number,
                              bool isShown) {
    if (!badge) return;
    // Without its text the badge stays hidden even when it is due, and the log names the field.
    badge->SetActive(text && isShown);
    if (!text) return Log::Error("缺少 {} 元件參照！無法顯示", missing);
    text->SetText(std::to_string(number));
}

void UIShopNewItem::setPrice(std::int32_t spendType) {
    _itemPriceObj->SetActive(true);
    const auto type = ResData::Switch_ShopCurrency_eCurrencyType.tryGetA(
        static_cast<Protocol::eCurrencyType>(spendType), true);
    if (const ResData currency = type ? ResData::NewCurrency(*type, 1) : ResData()) {
        _itemSpendTypeRawImage->Reload(currency.iconPath());
        return _itemSellNumText->SetText(std::to_string(ShopGood->DiscountPrice));
    }
    Log::Error("沒有貨幣資料：{}", spendType);
    _itemSpendTypeRawImage->Hide();
    _itemSellNumText->SetText("");
}

static std::string GetProfessionName(std::int32_t profession) {
    constexpr std::int32_t farming = 1880021, count = 4;  // fishing, gathering and trading follow
    // Profession 1 gives string 1880021 and 4 gives 1880024; 0 or 5 gives an empty name.
    return profession >= 1 && profession <= count ? StringReader::GetString(farming + profession - 1) : "";
}

void UIShopNewItem::setCanNotBuyMsg() {
    constexpr std::int32_t needsLevel = 1880019, needsProfession = 1880020;
    const ShopGoodsLimit limit = ShopGood->BuyGoodsLimit.value_or(ShopGoodsLimit());
    // A limit of another kind still keeps the price hidden: the reason box opens with no words in
    // it.
    if (limit.LimitType == LimitCheckType::PlayerLevel)
        ShowWhyNot(StringReader::GetString(needsLevel, limit.LimitNum));
    else if (limit.LimitType == LimitCheckType::Profession)
        ShowWhyNot(
            StringReader::GetString(needsProfession, GetProfessionName(limit.LimitPKey), limit.LimitNum));
    else
        ShowWhyNot("");
}

void UIShopNewItem::ShowWhyNot(const std::string& why) {
    _notEnoughObj->SetActive(true);
    _notEnoughText->SetText(fmt::format("<color=#AE4949>{}</color>", why));
}
