#include "bigmap/trade/UIMapTradeItems.h"

#include <fmt/format.h>

#include "data/AddressReader.h"
#include "data/StringReader.h"
#include "engine/ui/graphics/Text.h"
#include "events/PlayerEvents.h"
#include "events/ZOREvent.h"
#include "ui/look/AutoRawImage.h"
#include "ui/tips/TipOperate.h"

COMPONENT(UIMapTradeItem);
COMPONENT(UIMapTradeRideItem);
COMPONENT(UIMapTradeWeatherAndTerrainIconItem);

void UIMapTradeItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, IconRawImage, HaveNumText, ChangeNumText, Tip);
}

/// The window stays open while a caravan comes home, or while the player buys what is missing.
void UIMapTradeItem::Shown() {
    ZOREvent::Register<OnAnyCurrencyChanged, OnStorageItemModified>(WhileShown(),
                                                                    [this] { CompareWithNeed(); });
}

void UIMapTradeItem::Show(const ResData& thing) {
    _need = {};
    object->SetActive(true);
    IconRawImage->Reload(thing.iconPath());
    setTip(thing);
}

void UIMapTradeItem::ShowNeed(const ResData& thing) {
    Show(thing);
    _need = thing;
    CompareWithNeed();
}

void UIMapTradeItem::CompareWithNeed() {
    constexpr std::int32_t owned = 1800121;
    if (!_need) return;
    const std::uint32_t has = _need.playerOwneCount();
    const bool isEnough = std::int64_t{has} >= _need.count;
    const auto text = [=](std::int64_t number) {
        return isEnough ? std::to_string(number) : fmt::format("<color=#FF0000>{}</color>", number);
    };
    ChangeNumText->SetText(text(_need.count));
    if (HaveNumText) HaveNumText->SetText(StringReader::GetString(owned, text(has)));
    setTip(_need);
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
