#pragma once

#include "engine/core/life/Callback.h"
#include "world/labels/ShowInfoLinkObj.h"

class VFXAnimator;

/// A name or another short text.
class ShowInfo_Notice : public ShowInfoBase {
public:
    ShowInfo_Notice();
    void SetText(std::string text);

private:
    void OnLink() override;
    bool IsWanted() override;

    std::string _text;
};

/// A bubble or an icon, shown while its owner wants it.
class ShowInfo_Other : public ShowInfoBase {
public:
    ShowInfo_Other() : ShowInfoBase(ShowInfoType::ShowInfo_Other) {}

    bool isForceShow = false;
    /// It has a widget, whose icon can be set now.
    Callback<void()> onLink;
    Callback<void(int idx)> onClickBtn;

    void ckickBtn(int idx) override { onClickBtn(idx); }

private:
    void OnLink() override { onLink(); }
    bool IsWanted() override;
};

/// Numbers that rise from a character and fade.
class ShowInfo_Damage : public ShowInfoBase {
public:
    ShowInfo_Damage();
    /// What an action has cost.
    void ActionPt(std::int32_t value);

private:
    void OnLink() override;

    Ref<VFXAnimator> _vfx;
};
