#pragma once

#include <cstdint>
#include <string>

#include "ui/UIBase.h"

class Text;

enum class HintType {
    Yes,         // one button
    YesNo,       // the second one only closes
    CancelBlack  // the second one has a callback of its own
};

/// The plain message of the game: a title, a text, and one or two buttons.
class UIHint : public UIBase {
public:
    /// One that is on show already is replaced, callbacks included. Before the dialog has been loaded a hint
    /// is lost.
    static void ShowHint(HintType showType, std::string title, std::string content,
                         Callback<void()> callBack = {}, Callback<void()> leftcallBack = {});
    static void ShowHint(HintType showType, std::int32_t title, std::int32_t content,
                         Callback<void()> callBack = {}, Callback<void()> leftcallBack = {});
    static void ShowHint(HintType showType, std::int32_t content, Callback<void()> callBack = {},
                         Callback<void()> leftcallBack = {});
    /// Offers to buy diamonds.
    static void ShowNotEnoughCash();

    void Bind(Binder& bind) override;

private:
    void ClickConfirm(bool isConfirm);
    void ClickConfirm_CancelBlack(bool isConfirm);
    void ClickCloseUIHint();

    Ref<Text> title, content;
    Ref<Object> typeYes, typeYesNo, typeCancelBlack;
    Callback<void()> _callBack, _cancelBlackCallBack;
    bool _haveNewMsg = false;  // shown since the last press of a button: the dialog stays
};
