/*
 * Fills the cells that show goods, costs and the land or weather of a trade point. A goods cell
 * keeps its last ResData and a flag for a cost or a reward, so that currency and storage events
 * can redraw it without its window. The other cells hold no data of their own.
 */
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
    ZOREvent::Register<OnAnyCurrencyChanged, OnStorageItemModified>(WhileShown(), [this] {
        // An event can come before the first Show, while _thing is still empty, so the tip is left
        // alone then.
        if (_thing) setTip();
        CompareWithNeed();
    });
}

void UIMapTradeItem::Show(const ResData& thing) {
    _thing = thing;
    _isNeeded = false;
    object->SetActive(true);
    IconRawImage->Reload(thing.iconPath());
    setTip();
}

void UIMapTradeItem::ShowNeed(const ResData& thing) {
    Show(thing);
    // Set after Show, which clears the flag; the other way round the comparison would return early
    // and leave the old numbers.
    _isNeeded = true;
    CompareWithNeed();
}

void UIMapTradeItem::CompareWithNeed() {
    constexpr std::int32_t owned = 1800121;
    if (!_isNeeded) return;
    const std::uint32_t has = _thing.playerOwneCount();
    // Both sides are compared as 64-bit signed numbers. With 300 owned and 500 needed, both
    // numbers turn red; with 500 owned neither does.
    const bool isEnough = std::int64_t{has} >= _thing.count;
    const auto text = [=](std::int64_t number) {
        return isEnough ? std::to_string(number) : fmt::format("<color=#FF0000>{}</color>", number);
    };
    ChangeNumText->SetText(text(_thing.count));
    if (HaveNumText) HaveNumText->SetText(StringReader::GetString(owned, text(has)));
}

void UIMapTradeItem::setTip() {
    if (_thing.isResType_item())
        Tip->UpdateTipItemData(TipType::Text_ItemHasCount, _thing.itemListPKey());
    else
        Tip->UpdateTipData(
            TipType::Text_OnlyTitle, _thing.displayName(), "",
            _thing.isResType_shopCurrency() ? static_cast<std::int32_t>(_thing.playerOwneCount()) : -1);
}

void UIMapTradeRideItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, MainObj, RideIcon, GotGoodsTagIcon, Level);
}

void UIMapTradeWeatherAndTerrainIconItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, Obj, Icon, Tip, DownArrow);
}

void UIMapTradeWeatherAndTerrainIconItem::Show(const std::string& icon, std::int32_t tipText) {
    // Comes before the early return, so a reused cell never keeps the arrow of the place it showed
    // before.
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
