#pragma once

#include <initializer_list>

#include "partners/window/UIPartnerPanel_Abstract.h"

class Button;
class Text;

/// Something to do for a partner, and how often that is still possible today.
class UIPartnerInteractBtnItem : public Component {
public:
    std::uint32_t count = 0;

    void setData(std::uint32_t count, std::int32_t maxCountPKey);
    void SetUsable(bool isUsable);

    void Bind(Binder& bind) override;

private:
    Ref<Button> _btn;
    Ref<Text> _text;
};

/// What can be done for a partner. Gifts and clothes have no button yet.
enum class InteractBtnEnum { Gift, Outfit, Food, Touch, Length };

/// Care for the chosen partner, and why it can't be had right now. In this version nobody sees the buttons.
class UIPartnerPanel_Interact : public UIPartnerPanel_Abstract {
public:
    /// Opens the feed page.
    void onClickBtn_feed();
    void onClickBtn_touch();

    void Bind(Binder& bind) override;

protected:
    void Shown() override;

private:
    void onChangePartnerTypeEvent();
    void onChangeSelectPartnerDataEvent();
    /// These buttons, and no others.
    void setShowInteractBtns(std::initializer_list<InteractBtnEnum> enums);
    /// 0 for nothing.
    void setShowAlert(std::int32_t text);
    void setInteractBtnsInteractable(bool interactable);
    bool WarnOfRent() const;
    void PlayStroke();

    Ref<Object> _alertObj;
    Ref<UIPartnerInteractBtnItem> _foodBtn, _touchBtn;
    Ref<Text> _alertText;
};
