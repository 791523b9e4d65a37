/*
 * Draws one sheet of the order board and keeps it in step with its order. Display stores the model
 * and shows it at once or after a short delay. Show then lets ShowOrder decide by the order's kind
 * and status whether there is anything to see, and picks the animation. When the countdown of a
 * given-up order ends, the sheet itself asks for the next one.
 */
#include "quests/orders/window/UIOrderScrollItem.h"

#include "data/GameDataManager.h"
#include "data/rows/CreaturesRows.h"
#include "engine/core/Log.h"
#include "engine/motion/Animator.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "quests/orders/AdOrderModel.h"
#include "quests/orders/OrderService.h"
#include "quests/orders/PlayerOrders.h"
#include "quests/orders/window/UIOrder.h"
#include "session/clock/Countdown.h"
#include "ui/look/AutoRawImage.h"

COMPONENT(UIOrderScrollItem);

static Color ColorOf(std::int32_t quality) {
    switch (quality) {
        case static_cast<std::int32_t>(eOrderQuality::A):
            return {0.824f, 0.451f, 0.255f, 1};
        case static_cast<std::int32_t>(eOrderQuality::B):
            return {0.314f, 0.741f, 0.765f, 1};
        default:
            // Reached by values other than A and B: those up to S share the colour of S, and those
            // above get the last colour.
            return quality <= static_cast<std::int32_t>(eOrderQuality::S) ? Color{0.961f, 0.843f, 0.055f, 1}
                                                                          : Color{0.557f, 0.816f, 0.263f, 1};
    }
}

void UIOrderScrollItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, _iconBgColor, _anim, _cooldownDeploy, _activeDeploy, _selectTag_cooldown,
                _selectTag_active, _finishTag, _helpTag, _cooldownText, npcIcon);
}

void UIOrderScrollItem::Display(std::shared_ptr<AOrderModel> model, bool withAnim) {
    _orderModel = std::move(model);
    // A delayed display may still be pending from an earlier call. Left running, it would show the
    // new model too early, and then the new routine would do it again.
    _showing.Stop();
    SetSelect(false);
    if (withAnim)
        _showing = StartRoutine(ShowLater());
    else
        Show(false);
}

Routine UIOrderScrollItem::ShowLater() {
    // The model is already the new one during this wait, so orderModel() is ahead of what the
    // player sees.
    co_await Seconds(0.25f);
    Show(true);
}

void UIOrderScrollItem::SetSelect(bool isSelect) {
    _selectTag_cooldown->SetActive(isSelect);
    _selectTag_active->SetActive(isSelect);
}

void UIOrderScrollItem::Show(bool withAnim) {
    constexpr const char *AnimName_Recovery = "UIANI_OrderFile_Recovery",
                         *AnimName_Delete = "UIANI_OrderFile_Delete";
    _anim->SetOn(false);
    // The order of the checks matters: ShowOrder uses both the model and its row without asking.
    // It also fills the sheet as it decides.
    const bool isShown = _orderModel && _orderModel->orderList() && ShowOrder();
    const bool isResting = isShown && _orderModel->OrderStatus() == eOrderStatus::Cooldown;
    // A resting order keeps the active part on as well, with the cooldown part added to it.
    _activeDeploy->SetActive(isShown);
    _cooldownDeploy->SetActive(isResting);
    if (!isShown) return;
    _anim->SetOn(true);
    // Starting at 0 plays the animation through; starting at 1 goes straight to its end, for a
    // sheet that should just be there. The advance by 0 then applies the pose without waiting for
    // time to pass.
    _anim->Play(isResting ? AnimName_Delete : AnimName_Recovery, withAnim ? 0 : 1);
    _anim->Advance(0);
}

bool UIOrderScrollItem::ShowOrder() {
    const AOrderModel& order = *_orderModel;
    const eOrderStatus status = order.OrderStatus();
    _iconBgColor->SetColor(ColorOf(order.orderList()->OrderQuality));
    if (dynamic_cast<const AdOrderModel*>(&order)) {
        if (status == eOrderStatus::Cooldown) Log::Info("廣告訂單冷卻中，不顯示");
        if (status != eOrderStatus::Active) return false;
        ShowSheet(false, false);
    } else if (const auto* own = dynamic_cast<const PlayerOrderModel*>(&order)) {
        // Unlike the other kinds, an own order in cooldown still has a sheet, as its countdown is
        // shown there.
        if (status == eOrderStatus::None) return false;
        const bool isHelp = own->order().IsHelp, isHelped = UIOrder::IsOrderBeHelped(order.orderIndex());
        // Finished means that a helper has answered the request or that the conditions are met by
        // the player. An order up for help can thus get the tag without any helper.
        ShowSheet(isHelp, (isHelp && isHelped) || OrderService::CheckConditions(order.orderConditons()));
        if (status == eOrderStatus::Cooldown)
            Countdown::Show(_cooldownText, own->order().GaveUpCooldown,
                            {this, &UIOrderScrollItem::AskForNext});
    } else {
        if (status != eOrderStatus::Active) {
            Log::Error("不應該出現無效的別人訂單！");
            return false;
        }
        ShowSheet(true, UIOrder::IsOrderBeHelped(order.orderIndex()));
    }
    return true;
}

void UIOrderScrollItem::ShowSheet(bool isHelp, bool isFinished) {
    const auto creature =
        GameDataManager::GetData<BiologyList>(_orderModel->orderList()->BiologyId, Key::Full);
    npcIcon->Reload(creature ? creature->BiologyIcon._String() : "");
    _helpTag->SetActive(isHelp);
    _finishTag->SetActive(isFinished);
}

void UIOrderScrollItem::AskForNext() {
    // Uses the index of the model held when the countdown ends, so the new order is requested for
    // that same slot.
    PlayerData::Of<PlayerOrders>().RequestNewOrder(_orderModel->orderIndex());
}
