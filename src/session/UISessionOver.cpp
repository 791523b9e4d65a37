#include "session/UISessionOver.h"

#include <utility>

#include "engine/ui/graphics/Text.h"
#include "ui/UIManager.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/dialog/UIEditInput.h"
#include "ui/dialog/UIHint.h"
#include "ui/dialog/UIScreenBlock.h"
#include "ui/tips/UITips.h"
#include "ui/tips/UITipsBackGround.h"

COMPONENT(UISessionOver);

/// What was asked in a session that has ended: nobody could do it any more.
static void CloseQuestions() {
    UIManager::CloseUI<UIHint>();
    UIManager::CloseUI<UIConfirmBox>();
    UIManager::CloseUI<UIEditInput>();
}

void UISessionOver::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, content);
    BIND_HANDLERS(bind, Confirm);
}

bool UISessionOver::Ask(SessionEnd end, std::string text, Callback<void()> confirmed) {
    auto* window = UIManager::GetUI<UISessionOver>();
    if (!window) return false;
    if (window->isShow() && end < _end) return true;
    UITips::CloseTip();  // it would lie over the question, and over the login
    UITipsBackGround::UpdateTipMaskObj(false, nullptr);
    _isOver = true;
    _end = end;
    window->content->SetText(std::move(text));
    window->_confirmed = std::move(confirmed);
    UIManager::Opens()();
    window->Show(true);
    return true;
}

void UISessionOver::Confirm() {
    const auto confirmed = std::exchange(_confirmed, nullptr);
    Close();
    if (_end != SessionEnd::Lost) CloseQuestions();
    confirmed();
}

void UISessionOver::Reconnected() {
    if (_end == SessionEnd::Lost) End();
}

void UISessionOver::Forget() {
    End();
    CloseQuestions();
    UIManager::CloseUI<UIScreenBlock>();  // the answer that it waited for comes no more
}

void UISessionOver::End() {
    _isOver = false;
    _end = SessionEnd::Lost;
    UIManager::CloseUI<UISessionOver>();
}
