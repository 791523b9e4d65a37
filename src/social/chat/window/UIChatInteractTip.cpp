/*
 * Offers what can be done with the sender of a chat line: visit, invite to the guild, add as a
 * friend or block. `ShowTip` reads the sender from the tapped item and sets the buttons before the
 * menu shows; the handlers later find the same player through `chatInfo()`. Most of them send one
 * request and close the menu.
 */
#include "social/chat/window/UIChatInteractTip.h"

#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/RichText.h"
#include "player/PlayerData.h"
#include "player/VillageVisit.h"
#include "player/cards/MeishiRequests.h"
#include "player/guild/GuildData.h"
#include "player/guild/GuildRequests.h"
#include "social/chat/window/UIChat.h"
#include "social/friends/FriendRequests.h"
#include "social/friends/PlayerFriends.h"
#include "ui/dialog/UIHint.h"
#include "ui/dialog/UIPromptMessage.h"

COMPONENT(UIChatInteractTip);

void UIChatInteractTip::Bind(Binder& bind) {
    UIChatTip::Bind(bind);
    BIND_FIELDS(bind, BtnInfo, BtnVisit, BtnInviteGuild, BtnAddFriend, BtnAddBlack, BtnImpeach);
    BIND_HANDLERS(bind, BtnClick_Info, BtnClick_Visit, BtnClick_InviteGuild, BtnClick_AddFriend,
                  BtnClick_AddBlack);
}

void UIChatInteractTip::ShowTip(UIChatItem& item, UIRect& target) {
    const std::uint32_t sender = item.data->data().nPlayerId;
    const auto& guild = PlayerData::Of<GuildData>();
    BtnInfo->SetActive(false);
    BtnAddFriend->SetActive(!Friends().CheckTargetInFriend(sender));
    // Three things must hold: the player has a guild, the shown channel isn't the guild's, and the
    // sender isn't already a member.
    BtnInviteGuild->SetActive(guild.PlayerGuild.GuildID != 0 && UIChat::CurChannel != ChannelType::Guild &&
                              !guild.GetGuildMemberByPID(sender));
    BtnAddBlack->SetActive(!Friends().CheckTargetInBlack(sender));
    Show(item, target);
}

/// At the right of the picture, and no higher than the screen.
void UIChatInteractTip::SetPosition() {
    constexpr float gap = 2;
    // Half the height of the root, which is its upper edge when y is counted from the middle.
    const float top = Interface::Root()->Rect()->Size().y / 2;
    // Starts from the position that the menu already has, so a second call without placing it anew
    // would move it by another half of its width.
    Vector2 place = RTrans().AnchoredPosition() + Vector2(RTrans().Size().x / 2, 0);
    const float above = RTrans().Size().y * RTrans().Pivot().y + Target().Size().y * Target().Pivot().y + gap;
    if (place.y + above >= top) place.y = top - Target().Size().y;
    RTrans().SetAnchoredPosition(place);
}

void UIChatInteractTip::BtnClick_Info() {
    Log::Info("BtnClick_Info");
    SendServerToGetGeneric(eMeishiGenericType::GetMeishi, {chatInfo().nPlayerId});
    Close();
}

void UIChatInteractTip::BtnClick_Visit() {
    Log::Info("BtnClick_Visit");
    // An ID of 0 means that there is no village to enter; the menu then just closes.
    if (chatInfo().VilliageId != 0) CheckBeforeEnterVillage(chatInfo().nPlayerId, chatInfo().VilliageId);
    Close();
}

void UIChatInteractTip::BtnClick_InviteGuild() {
    Log::Info("BtnClick_InviteGuild");
    ZORProtocol::Request_Q_InvitePlayer(chatInfo().nPlayerId);
    Close();
}

void UIChatInteractTip::BtnClick_AddFriend() {
    constexpr std::int32_t isInvited = 1880009;
    Log::Info("BtnClick_AddFriend");
    // With a request already on its way the player is told so, no second one is sent, and the menu
    // stays open.
    if (Friends().CheckTargetInSend(chatInfo().nPlayerId)) return UIPromptMessage::CenterMsg(isInvited);
    ZORProtocol::Request_Q_Invite(chatInfo().nPlayerId);
    Close();
}

void UIChatInteractTip::BtnClick_AddBlack() {
    constexpr std::int32_t blockThem = 1810198;
    Log::Info("BtnClick_AddBlack");
    // Copied, because the menu closes below before the question is answered, and the answer must
    // still concern this player.
    const std::uint32_t sender = chatInfo().nPlayerId;
    UIHint::ShowHint(HintType::YesNo, "",
                     StringReader::GetString(blockThem, RichText::Quote(chatInfo().strRoleName)),
                     {this, [=] { SendAddBlackCallBack(sender); }});
    Close();
}

void UIChatInteractTip::SendAddBlackCallBack(std::uint32_t sender) {
    ZORProtocol::Request_Q_BlackAdd(sender);
}
