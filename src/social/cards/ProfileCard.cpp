/*
 * Shows the card of a tapped player in two steps: ShowProfile notes the id and asks the server,
 * and HandleSearchMeishi fills and shows the card when the answer fits that id. meishiSocial keeps
 * the answer, and the buttons, the invitation and the blocking all work from it. A changed black
 * list updates only its IsBlack.
 */
#include "social/cards/ProfileCard.h"

#include "data/StringReader.h"
#include "engine/core/Binder.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/RichText.h"
#include "engine/ui/graphics/Text.h"
#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerProfile.h"
#include "player/cards/MeishiRequests.h"
#include "player/cards/ProfilePicture.h"
#include "social/friends/FriendRequests.h"
#include "social/friends/PlayerFriends.h"
#include "ui/dialog/UIHint.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/look/IconManager.h"

COMPONENT(ProfileCard);

void ProfileCard::Bind(Binder& bind) {
    BIND_FIELDS(bind, TargetIcon, TargetRoleName, SendBtn, BlackListBtn);
    BIND_HANDLERS(bind, BtnClick_SendFriendInvite, BtnClick_AddBlackList, CloseProfile);
}

void ProfileCard::Attached() {
    // A request with player 0 closes the card.
    ZOREvent::Register<RequestShowProfile>(this, [this](const RequestShowProfile& request) {
        request.PlayerId != 0 ? ShowProfile(request.PlayerId) : CloseProfile();
    });
    ZOREvent::Register<OnSearchMeishi>(this, &ProfileCard::HandleSearchMeishi);
    ZOREvent::Register<OnInfoBlackUpdate>(this, &ProfileCard::HandleUpdateBlack);
}

void ProfileCard::ShowProfile(std::uint32_t playerId) {
    if (playerId == OwnId()) return;
    // Set before asking, since it decides which answer counts: after taps on 7 and then 9, the
    // card of 7 is dropped.
    _profileId = playerId;
    SendServerToGetSocial(eMeishiSocialType::SearchPlayer, {playerId});
}

void ProfileCard::CloseProfile() {
    // With 0 here, an answer that is still on its way can't open the card again.
    _profileId = 0;
    object->SetActive(false);
}

void ProfileCard::HandleSearchMeishi(const OnSearchMeishi& found) {
    const auto& card = found.Meishi;
    if (_profileId == 0 || card.MeishiBase.PlayerId != _profileId) return;  // somebody else's search
    meishiSocial = card;
    object->SetActive(true);
    TargetRoleName->SetText(card.MeishiBase.RoleName);
    ShowButtons();
    IconManager::GetRawImageIcon(TargetIcon, ProfileIconOf(card.MeishiBase.PKeyProfile));
}

void ProfileCard::ShowButtons() {
    SendBtn->object->SetActive(!meishiSocial.IsFriend && !meishiSocial.IsBlack);
    BlackListBtn->object->SetActive(!meishiSocial.IsBlack);
}

/// Nobody invites whom they have just blocked. That may have been somebody else, on a list of players.
void ProfileCard::HandleUpdateBlack(const OnInfoBlackUpdate&) {
    meishiSocial.IsBlack = Friends().CheckTargetInBlack(meishiSocial.MeishiBase.PlayerId);
    ShowButtons();
}

void ProfileCard::BtnClick_SendFriendInvite() {
    // ShowButtons leaves the button there for somebody already invited, so WhyNotInvite has to
    // catch that here.
    if (!UIPromptMessage::Refuse(WhyNotInvite(meishiSocial)))
        ZORProtocol::Request_Q_Invite(meishiSocial.MeishiBase.PlayerId);
}

void ProfileCard::BtnClick_AddBlackList() {
    constexpr std::int32_t reallyBlock = 1810198;
    if (meishiSocial.IsBlack) return;
    const auto& card = meishiSocial.MeishiBase;
    // The id is copied into the handler, so a yes blocks the player who was named, even if
    // meishiSocial holds another card by then.
    UIHint::ShowHint(HintType::YesNo, "",
                     StringReader::GetString(reallyBlock, RichText::Quote(card.RoleName)),
                     {this, [player = card.PlayerId] { ZORProtocol::Request_Q_BlackAdd(player); }});
}
