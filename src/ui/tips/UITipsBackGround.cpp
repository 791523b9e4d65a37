/*
 * Takes the touches that land on the mask while a tip is open, puts the tip away and passes each
 * touch to what lies beneath. A press finds the object below and remembers who took the press and
 * who would take the click; release and click go by those references. A drag is handed over whole,
 * and the wheel is passed on at once. The static functions reach the loaded window through
 * UIManager.
 */
#include "ui/tips/UITipsBackGround.h"

#include "engine/ui/Interface.h"
#include "ui/UIManager.h"
#include "ui/tips/TipOperate.h"
#include "ui/tips/UITips.h"
#include "ui/touch/TouchBeneath.h"

COMPONENT(UITipsBackGround);

void UITipsBackGround::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, TipMaskObj);
}

void UITipsBackGround::UpdateTipMaskObj(bool isShow, Object* obj) {
    if (auto* window = UIManager::GetUI<UITipsBackGround>()) window->updateTipMaskObj(isShow, obj);
}

bool UITipsBackGround::CloseTips() {
    const auto* window = UIManager::GetUI<UITipsBackGround>();
    // Read before the mask is updated, since that call hides and replaces otherTip.
    const bool wasOther = window && window->otherTip && window->otherTip->IsShown();
    UpdateTipMaskObj(false, nullptr);
    // CloseUI stands first so that it runs in either case; after a true wasOther the || would skip
    // it.
    return UIManager::CloseUI<UITips>() || wasOther;
}

void UITipsBackGround::updateTipMaskObj(bool isShow, Object* obj) {
    // The previous pop-up is hidden before the new one is set, so replacing one never leaves both
    // showing.
    if (otherTip) otherTip->SetActive(false);
    otherTip = obj;
    if (obj) obj->SetActive(isShow);
    TipMaskObj->SetActive(isShow);
}

Object* UITipsBackGround::GetNextEventObj(const PointerEvent& event) const {
    // The mask itself lies under the pointer, so it is passed over; otherwise the touch would come
    // straight back here.
    for (Object* hit : Interface::ObjectsAt(event.position))
        if (hit != TipMaskObj) return hit;
    return nullptr;
}

void UITipsBackGround::PointerDown(PointerEvent& event) {
    _beneath = GetNextEventObj(event);
    UITips::CloseTip();
    if (otherTip) otherTip->SetActive(false);
    // Only the pop-up is let go here. The mask stays on, because the click or drag that follows
    // must still arrive at it.
    otherTip = nullptr;
    _clicked = Handlers::FindTaker<TakesClick>(_beneath);
    _pressed = Handlers::RunNearest(_beneath, &TakesPointerDown::PointerDown, event);
}

void UITipsBackGround::PointerUp(PointerEvent& event) {
    Handlers::Run(_pressed, &TakesPointerUp::PointerUp, event);
    _pressed = nullptr;
}

void UITipsBackGround::Click(PointerEvent& event) {
    const Ref<Object> beneath = GetNextEventObj(event);
    // The release must be over the same taker as the press: pressed on one button and let go over
    // another, neither is clicked.
    if (_clicked && Handlers::FindTaker<TakesClick>(beneath) == _clicked)
        Handlers::Run(_clicked, &TakesClick::Click, event);
    // An active TipOperate on the object beneath keeps the mask, so that a tip it opens is not
    // left without one.
    const TipOperate* tip = beneath ? beneath->Get<TipOperate>() : nullptr;
    if (!tip || !tip->IsActive()) updateTipMaskObj(false, nullptr);
}

/// What the tip explains moves away, as in a drag.
void UITipsBackGround::Wheel(PointerEvent& event) {
    UITips::CloseTip();
    Handlers::RunNearest(GetNextEventObj(event), &TakesWheel::Wheel, event);
    updateTipMaskObj(false, nullptr);
}

void UITipsBackGround::BeginDrag(PointerEvent& event) {
    // Uses what lay beneath at the press, as the pointer may have moved on since.
    GiveDragTo(_beneath, event);
    updateTipMaskObj(false, nullptr);
}
