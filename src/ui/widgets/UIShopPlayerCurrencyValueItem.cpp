/*
 * Shows the player's amount of one currency, read afresh from PlayerHas on each renewal rather
 * than kept here. setData chooses the currency, its picture and its tip; after that, the change
 * event and each showing rewrite only the number.
 */
#include "ui/widgets/UIShopPlayerCurrencyValueItem.h"

#include "data/GameDataManager.h"
#include "data/resources/PlayerHas.h"
#include "data/resources/Reward.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/Log.h"
#include "engine/ui/graphics/Text.h"
#include "events/PlayerEvents.h"
#include "events/ZOREvent.h"
#include "ui/look/AutoRawImage.h"
#include "ui/tips/TipOperate.h"

COMPONENT(UIShopPlayerCurrencyValueItem);

void UIShopPlayerCurrencyValueItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, _image, _valText, _tip);
}

void UIShopPlayerCurrencyValueItem::Shown() {
    // The event is heard only while shown, so the renewal right after it catches up on changes
    // made while hidden.
    ZOREvent::Register<OnAnyCurrencyChanged>(WhileShown(), [this] { renewData(); });
    renewData();
}

void UIShopPlayerCurrencyValueItem::setData(Protocol::eCurrencyType currencyType) {
    _currencyType = currencyType;
    const auto item =
        GameDataManager::GetData<Itemlist>(Reward::GetCurrencyItemPKey(currencyType), Key::Full);
    // Without a row the picture is hidden and the method ends before the tip and the number are
    // touched.
    if (!item) {
        _image->Hide();
        return Log::Error("指定的幣別找不到 ItemList Data：{}", TextOf(currencyType));
    }
    _image->Reload(item->ItemIcon._String());
    const Reward currency(eRewardType::Currency, static_cast<std::int32_t>(currencyType));
    if (_tip) _tip->UpdateTipData(TipType::Text_OnlyContent, "", currency.GetRewardName());
    renewData();
}

void UIShopPlayerCurrencyValueItem::renewData() {
    _valText->SetText(std::to_string(PlayerHas(Owned::Currency, static_cast<std::int32_t>(_currencyType))));
}
