#pragma once

#include <string>

#include "engine/core/Binder.h"

class Button;
class Text;

/// The start's prompt box, with one button or two. It never hides itself.
class UIHint_Login : public Component {
public:
    /// Without an action the button does what it did before.
    void Setup(std::string title, std::string content, std::string button,
               Callback<void()> submitAction = {});
    void Setup_Ver2(std::string title, std::string content, std::string button, std::string buttonLeft,
                    Callback<void()> submitAction = {}, Callback<void()> submitAction_Left = {});

    void Bind(Binder& bind) override;

private:
    void Show(std::string title, std::string content, std::string button, Callback<void()> submitAction);

    Ref<Text> _title, _content, _buttonText, _buttonLeftText;
    Ref<Button> _submit, _submit_Left;
};
