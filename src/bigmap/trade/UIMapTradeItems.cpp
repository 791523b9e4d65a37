#include "bigmap/trade/UIMapTradeItems.h"

#include "data/AddressReader.h"
#include "data/StringReader.h"
#include "data/resources/ResData.h"
#include "engine/ui/graphics/Text.h"
#include "ui/look/AutoRawImage.h"
#include "ui/tips/TipOperate.h"

COMPONENT(UIMapTradeItem);
COMPONENT(UIMapTradeRideItem);
COMPONENT(UIMapTradeWeatherAndTerrainIconItem);

void UIMapTradeItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, IconRawImage, HaveNumText, ChangeNumText, Tip);
}

void UIMapTradeItem::Show(const ResData& thing) {
    object->SetActive(true);
    IconRawImage->Reload(thing.iconPath());
    setTip(thing);
}

void UIMapTradeItem::setTip(const ResData& thing) {
    if (thing.isResType_item())
        Tip->UpdateTipItemData(TipType::Text_ItemHasCount, thing.itemListPKey());
    else
        Tip->UpdateTipData(
            TipType::Text_OnlyTitle, thing.displayName(), "",
            thing.isResType_shopCurrency() ? static_cast<std::int32_t>(thing.playerOwneCount()) : -1);
}

void UIMapTradeRideItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, MainObj, RideIcon, GotGoodsTagIcon, Level);
}

void UIMapTradeWeatherAndTerrainIconItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, Obj, Icon, Tip, DownArrow);
}

void UIMapTradeWeatherAndTerrainIconItem::Show(const std::string& icon, std::int32_t tipText) {
    ShowArrow(false);
    const bool isThere = AddressReader::IsValid(icon);
    Obj->SetActive(isThere);
    if (!isThere) return;
    Icon->Reload(icon);
    Tip->UpdateTipData(TipType::Text_OnlyContent, "", StringReader::GetString(tipText));
}

void UIMapTradeWeatherAndTerrainIconItem::ShowArrow(bool isSlower) {
    if (DownArrow) DownArrow->SetActive(isSlower);
}
