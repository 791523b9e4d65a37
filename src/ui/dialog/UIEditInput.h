#pragma once

#include <string>

#include "ui/UIBase.h"

class TextField;

/// Asks for one text.
class UIEditInput : public UIBase {
public:
    /// The callback gets what was typed and confirmed, never an empty text. Before the window has been loaded
    /// nothing happens.
    static void ShowEditInput(Callback<void(std::string)> callBack);

    void Bind(Binder& bind) override;

protected:
    void UnregisterEvent() override { _callBack = nullptr; }

private:
    void BtnClick_Confirm(bool isConfirm);

    Ref<TextField> TextInput;
    Callback<void(std::string)> _callBack;
};
