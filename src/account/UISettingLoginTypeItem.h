#pragma once

#include "engine/core/Binder.h"
#include "sdk/modules/account/JUXUserProfile.h"

class Button;
class Picture;
class Text;

/// One way to sign in, with whether the account has it; if not, a button that adds it.
class UISettingLoginTypeItem : public Component {
public:
    using OnBindBtnClick = Callback<void()>;

    void InitLoginTypeItem(JUX::JUXLoginType type, const JUX::JUXUserBindingProfile* binding);
    void UpdateGuestSetting(const std::string& text) { UpdateBindSetting(text); }
    void UpdateBindSetting(const std::string& text);
    void UpdateUnboundSetting(OnBindBtnClick click);

    JUX::JUXLoginType LoginType{};

    void Bind(Binder& bind) override;

private:
    void OnBindClick() { bindClick(); }

    Ref<Picture> AccountImg;
    Ref<Text> AccountName, BindStatus;
    Ref<Button> BindBtn;
    OnBindBtnClick bindClick;
};
