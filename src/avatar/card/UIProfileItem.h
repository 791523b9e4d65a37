#pragma once

#include "engine/core/Binder.h"

class AutoRawImage;
class Text;
class UISoundEffectPlayer;
struct ProfileList;

/// One of the pictures that the player may choose: its place in the list, and its `ProfileList` row.
struct ProfileInfoData {
    int ScrollIndex = -1;
    std::int32_t ProfilePKey = 0;
};

/// Shows one in the list of them.
class UIProfileItem : public Component {
public:
    void UpdateProfileIcon(int index, const ProfileList& row, bool isUsed, bool isLock, bool isSelected);
    void SetClickEvent(Callback<void(UIProfileItem&)> action) { clickAction = std::move(action); }

    const ProfileInfoData& profileInfoData() const { return _data; }

    void Bind(Binder& bind) override;

private:
    void BtnClick();

    Ref<AutoRawImage> ProfileIcon;
    Ref<Object> UsedObj, LockedObj, SelectedObj;
    Ref<Text> LockedLevelText;
    Ref<UISoundEffectPlayer> sound;
    ProfileInfoData _data;
    Callback<void(UIProfileItem&)> clickAction;
};
