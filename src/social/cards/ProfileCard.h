#pragma once

#include "engine/core/Component.h"
#include "protocol/records/social/MeishiRecords.h"

class Button;
class Picture;
class Text;
struct OnInfoBlackUpdate;
struct OnSearchMeishi;

/// The card of another player who was tapped: who that is, an invitation, the black list. Part of the
/// village's lowest window; `RequestShowProfile` asks for it.
class ProfileCard : public Component {
public:
    /// Seen once the server has told who that is.
    void ShowProfile(std::uint32_t playerId);
    void CloseProfile();

    void Bind(Binder& bind) override;

protected:
    void Attached() override;

private:
    void HandleSearchMeishi(const OnSearchMeishi& found);
    void HandleUpdateBlack(const OnInfoBlackUpdate&);
    void ShowButtons();
    void BtnClick_SendFriendInvite();
    void BtnClick_AddBlackList();

    Ref<Picture> TargetIcon;
    Ref<Text> TargetRoleName;
    Ref<Button> SendBtn, BlackListBtn;
    std::uint32_t _profileId = 0;  // whose card is wanted; 0: nobody's
    Protocol::Outer::Meishi::MeishiSocial meishiSocial;
};
