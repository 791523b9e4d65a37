/*
 * Shows all hints in one shared window, which `ShowHint` refills each time: it picks the button
 * group by type, sets the texts and stores the callbacks. A press runs the matching callback and
 * then tries to close. Since that callback may itself show a hint in the same window,
 * `_haveNewMsg` tells the two cases apart.
 */
#include "ui/dialog/UIHint.h"

#include <utility>

#include "data/StringReader.h"
#include "engine/input/Input.h"
#include "engine/ui/graphics/Text.h"
#include "events/ShopEvents.h"
#include "ui/UIManager.h"

COMPONENT(UIHint);

void UIHint::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, title, content, typeYes, typeYesNo, typeCancelBlack);
    BIND_HANDLERS(bind, ClickConfirm, ClickConfirm_CancelBlack);
}

void UIHint::ShowHint(HintType showType, std::string title, std::string content, Callback<void()> callBack,
                      Callback<void()> leftcallBack) {
    auto* hint = UIManager::GetUI<UIHint>();
    if (!hint) return;
    hint->_haveNewMsg = true;
    hint->typeYes->SetActive(showType == HintType::Yes);
    hint->typeYesNo->SetActive(showType == HintType::YesNo);
    hint->typeCancelBlack->SetActive(showType == HintType::CancelBlack);
    // An empty title hides its node. This has to be asked before the next line moves the string
    // away.
    hint->title->object->SetActive(!title.empty());
    hint->title->SetText(std::move(title));
    hint->content->SetText(std::move(content));
    hint->_callBack = std::move(callBack);
    // For the other types `leftcallBack` is ignored: their second button, if any, has nothing to
    // run.
    if (showType == HintType::CancelBlack) hint->_cancelBlackCallBack = std::move(leftcallBack);
    UIManager::Opens()();
    hint->Show(true);
}

void UIHint::ShowHint(HintType showType, std::int32_t title, std::int32_t content, Callback<void()> callBack,
                      Callback<void()> leftcallBack) {
    ShowHint(showType, StringReader::GetStringEX(title), StringReader::GetStringEX(content),
             std::move(callBack), std::move(leftcallBack));
}

void UIHint::ShowHint(HintType showType, std::int32_t content, Callback<void()> callBack,
                      Callback<void()> leftcallBack) {
    ShowHint(showType, std::string(), StringReader::GetStringEX(content), std::move(callBack),
             std::move(leftcallBack));
}

void UIHint::ShowNotEnoughCash() {
    ShowHint(
        HintType::Yes, 1810029, 1880018, +[] { ZOREvent::Raise(RequestBuyCash{}); });
}

void UIHint::ClickConfirm(bool isConfirm) {
    Input::EndTaps();  // the next hint has the same buttons
    // Cleared before the callback, so that a hint shown from within it sets the flag again and
    // `ClickCloseUIHint` leaves the window open. Cleared afterwards, it would let the new hint be
    // closed at once.
    _haveNewMsg = false;
    if (isConfirm) _callBack();
    ClickCloseUIHint();
}

void UIHint::ClickConfirm_CancelBlack(bool isConfirm) {
    Input::EndTaps();
    _haveNewMsg = false;
    (isConfirm ? _callBack : _cancelBlackCallBack)();
    ClickCloseUIHint();
}

void UIHint::ClickCloseUIHint() {
    if (_haveNewMsg) return;  // the callback has shown another hint
    _callBack = _cancelBlackCallBack = nullptr;
    Close();
}
