/*
 * Shows the wait for the next galleon: what it will ask for, the time left, and the diamonds that
 * end the wait. UIGalleonOrder calls deploy, which fills the views and starts the countdown; from
 * then on Update keeps the price current. The button asks PlayerGalleon to end the cooldown.
 */
#include "bigmap/galleon/UIGalleonOrder_CooldownInfo.h"

#include "bigmap/galleon/PlayerGalleon.h"
#include "bigmap/galleon/UIGalleonOrder.h"
#include "engine/core/time/Clock.h"
#include "engine/ui/controls/Control.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "session/clock/Countdown.h"
#include "ui/look/AutoRawImage.h"
#include "ui/tips/TipOperate.h"

COMPONENT(UIGalleonOrder_CooldownRequestItem);
COMPONENT(UIGalleonOrder_CooldownInfo);

void UIGalleonOrder_CooldownRequestItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, _icon, _tip);
}

void UIGalleonOrder_CooldownRequestItem::deploy(const ResData& resource) {
    object->SetActive(static_cast<bool>(resource));
    if (!resource) return;
    _icon->Reload(resource.iconPath());
    _tip->UpdateTipItemData(TipType::Text_ItemHasCount, resource.itemListPKey());
}

void UIGalleonOrder_CooldownInfo::Bind(Binder& bind) {
    BIND_FIELDS(bind, _cooldownTimeText, _requestItems, _justEndBtnText, _justEndBtn);
    BIND_HANDLERS(bind, onClickBtn_justEnd);
}

void UIGalleonOrder_CooldownInfo::deploy(UIGalleonOrder* galleonUi) {
    _galleonUi = galleonUi;
    const auto& data = galleonUi->galleonData();
    // The preview is filled only during a cooldown, so otherwise the whole panel hides.
    const bool knowsNext = data && !data->nextOrderRequestDatas().empty();
    object->SetActive(knowsNext);
    if (!knowsNext) return;
    const auto& next = data->nextOrderRequestDatas();
    // Views without an entry get an empty resource and hide themselves.
    for (std::size_t i = 0; i < _requestItems.size(); ++i)
        _requestItems[i]->deploy(i < next.size() ? next[i] : ResData());
    ShowCost();
    _justEndBtn->SetUsable(true);
    // The order keeps seconds and the countdown takes milliseconds. At zero there is nothing left
    // to buy off, so the button goes dead.
    Countdown::Show(_cooldownTimeText, data->nextStateTime() * 1000,
                    {this, [this] { _justEndBtn->SetUsable(false); }});
}

void UIGalleonOrder_CooldownInfo::ShowCost() {
    _justEndBtnText->SetText(std::to_string(_galleonUi->galleonData()->justEndCooldingCostDiamond()));
}

void UIGalleonOrder_CooldownInfo::Update() {
    // Update can run before the first deploy, when there is no order to ask. After that the price
    // is renewed each time the clock has moved on by 1.
    if (!_galleonUi || Clock::Now() < _nextRenewCostTime) return;
    _nextRenewCostTime = Clock::Now() + 1;
    ShowCost();
}

void UIGalleonOrder_CooldownInfo::onClickBtn_justEnd() {
    // Blocked until the answer comes, so a second tap cannot send the request twice. It is freed
    // on failure too, so the player can try again.
    _justEndBtn->SetUsable(false);
    PlayerData::Of<PlayerGalleon>().cancleGalleonCooldown({this, [this](bool isBack) {
                                                               _justEndBtn->SetUsable(true);
                                                               if (isBack) Countdown::Stop(_cooldownTimeText);
                                                           }});
}
