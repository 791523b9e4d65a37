#pragma once

#include <string>
#include <vector>

#include "avatar/card/UIProfileItem.h"
#include "data/rows/SystemRows.h"
#include "session/AskedOnce.h"
#include "ui/UIBase.h"

class AutoRawImage;
class Button;
class InfiniteScrollVertical;
class InfoAnimControl;
class Picture;
class Slider;
class Text;
class TextField;
struct OnProfileAnswered;

/// The player's own card: name, picture, level, points and likes, and the ways to all that is about them.
class UIPlayerInfo : public UIBase {
public:
    bool Show(bool show, const Opening& open = nullptr) override;
    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;
    void Update() override;

private:
    // The card

    void ShowCard();
    void ShowExp();
    void ShowPicture();
    void ShowLikes();
    void ShowDecoration();
    void ShowPoints();
    void HandleLevelChanged();
    void BtnClick_Close();
    void ClosePlayerInfo() { Close(); }
    void BtnClick_CopyID();

    void HandleProfileAnswered(const OnProfileAnswered& answer);
    void OnUpdateProfile();
    void OnUpdateHasError();
    void HandleRoleNameChanged();

    // The choice of a picture

    void SetProfileData();
    void OnProfileUpdated(int index, Object& cell);
    void OnProfileClicked(UIProfileItem& cell);
    void UpdateDescription();
    void ShowDescription(std::int32_t profileKey);
    void BtnClick_OpenPorfile();
    void BtnClick_ClosePorfile();
    void BtnClick_ChangePorfile();
    void CloseProfileUI();

    // Another name

    void BtnClick_OpenChangeName();
    void BtnClick_CloseChangeName();
    void BtnClick_EndInputName();
    void BtnClick_SendChangeName();
    void CleanTyped(std::string text);
    void CleanName(std::string text);

    // Other windows

    void BtnClick_OpenAvatar();
    void BtnClick_OpenLikes();
    void BtnClick_OpenTools();
    void BtnClick_OpenAchievement();
    void BtnClick_OpenRank();
    void BtnClick_OpenDecorativeMsg();
    void BtnClick_OpenManageMsg();

    Ref<InfoAnimControl> InfoAnim, ProfileAnim;
    Ref<Text> PlayerName, PlayerLevel, ExpText, PlayerID, likePushTotal, DecorativeTotal, ManageTotal;
    Ref<Slider> ExpSlider;
    Ref<Picture> PlayerProfile;
    Ref<AutoRawImage> SelectedProfile, CostItemImg;
    Ref<InfiniteScrollVertical> ProfileScroll;
    Ref<Object> ScrollItemObj, ChangeBtn, ChangeNameObj, EndInputObj;
    Ref<Text> Description, CostItemText;
    Ref<TextField> NameInput;
    Ref<Button> avatarBtn, likeBtn;  // grey where there is no village
    Ref<Object> AvatarRedPoint, AchivementRedPoint;

    std::vector<ProfileList> _showProfileList;  // those that the player may have come first
    ProfileInfoData _nowSelectProfile;
    AskedOnce<> _change;  // of name or picture: the window stays until the answer
    /// The card slides in once its picture is there.
    enum class AnimAction { Close, Start_CutIn, End_CutIn };
    AnimAction _showInfoStatus = AnimAction::Close;
    Signal<> actionEnd;  // what is to be done when the card has gone
};
