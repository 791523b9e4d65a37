/*
 * Shows a window with an emptied field and keeps the callback until a button is pressed; a
 * confirmed text goes to it, while cancelling or confirming an empty field just closes the window.
 */
#include "ui/dialog/UIEditInput.h"

#include "engine/ui/controls/TextField.h"
#include "ui/UIManager.h"

COMPONENT(UIEditInput);

void UIEditInput::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, TextInput);
    BIND_HANDLERS(bind, BtnClick_Confirm);
}

void UIEditInput::ShowEditInput(Callback<void(std::string)> callBack) {
    auto* window = UIManager::GetUI<UIEditInput>();
    if (!window) return;
    window->TextInput->SetValueQuietly("");
    window->_callBack = std::move(callBack);
    window->Show(true);
}

void UIEditInput::BtnClick_Confirm(bool isConfirm) {
    const std::string text = TextInput->Value();
    if (isConfirm && !text.empty()) _callBack(text);
    Close();
}
