/*
 * Fills a prompt box with its texts and click actions. Both setups go through `Show`, which makes
 * the one-button form and hides the left button; `Setup_Ver2` then fills that button and shows it
 * again. So the same box can change between the two forms in any order.
 */
#include "account/overlay/UIHint_Login.h"

#include "engine/core/Log.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"

COMPONENT(UIHint_Login);

void UIHint_Login::Bind(Binder& bind) {
    BIND_FIELDS(bind, _title, _content, _buttonText, _buttonLeftText, _submit, _submit_Left);
}

void UIHint_Login::Setup(std::string title, std::string content, std::string button,
                         Callback<void()> submitAction) {
    // Logs before the call below, which moves both texts away.
    Log::Info("UIHint_Login Setup {} {}", title, content);
    Show(std::move(title), std::move(content), std::move(button), std::move(submitAction));
}

void UIHint_Login::Show(std::string title, std::string content, std::string button,
                        Callback<void()> submitAction) {
    _title->SetText(std::move(title));
    _content->SetText(std::move(content));
    _buttonText->SetText(std::move(button));
    if (submitAction) _submit->click.Set(std::move(submitAction));
    _submit_Left->object->SetActive(false);
}

void UIHint_Login::Setup_Ver2(std::string title, std::string content, std::string button,
                              std::string buttonLeft, Callback<void()> submitAction,
                              Callback<void()> submitAction_Left) {
    Log::Info("UIHint_Login Setup_Ver2 {} {}", title, content);
    Show(std::move(title), std::move(content), std::move(button), std::move(submitAction));
    _buttonLeftText->SetText(std::move(buttonLeft));
    if (submitAction_Left) _submit_Left->click.Set(std::move(submitAction_Left));
    // Has to follow `Show`, which has just hidden this button.
    _submit_Left->object->SetActive(true);
}
