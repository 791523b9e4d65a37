#include "social/FriendRequests.h"

#include "engine/core/Log.h"
#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "protocol/PacketIds.h"
#include "session/SysPluginNet.h"
#include "session/ZORProtocol.h"
#include "ui/dialog/UIPromptMessage.h"

using Protocol::eErrorId;
using Protocol::Outer::Social::ePacketId;

std::int32_t WhyNotInvite(const Protocol::Outer::Meishi::MeishiSocial& card) {
    constexpr std::int32_t isBlocked = 1810092, isFriend = 1810091, isInvited = 1880009, isNobody = 1880014;
    if (card.IsBlack) return isBlocked;
    if (card.IsFriend) return isFriend;
    if (card.IsInviteSend) return isInvited;
    const std::uint32_t player = card.MeishiBase.PlayerId;
    return player == 0 || player == PlayerData::Of<PlayerProfile>().PlayerId() ? isNobody : 0;
}

void ZORProtocol::Request_Q_Invite(std::uint32_t playerId) {
    Send(ePacketId::Q_Invite, playerId);
}
void ZORProtocol::Request_Q_BlackAdd(std::uint32_t playerId) {
    Send(ePacketId::Q_BlackAdd, playerId);
}

/// What the player is told when it isn't done; 0 for nothing.
static std::int32_t TextOf(eErrorId refusal) {
    using enum eErrorId;
    switch (refusal) {
        case SocialInvite_FriendFullA:
            return 1810078;
        case SocialInvite_FriendFullB:
            return 1810077;
        case SocialInvite_InviteSendFull:
            return 1810075;
        case SocialInvite_InviteRecvFull:
            return 1810076;
        case SocialInvite_AlreadyInviteA:
            return 1880009;
        case SocialInvite_AlreadyInviteB:
            return 1880010;
        case SocialInvite_BlackA:
        case SocialInvite_BlackB:
            return 1810092;
        case SocialInvite_Friend:
            return 1810091;
        case SocialBlackAdd_BlackFull:
            return 1810079;
        case SocialInvite_AddInviteSendFailed:
        case SocialInvite_AddInviteRecvFailed:
        case SocialBlackAdd_AddBlackFailed:
            return 1880014;
        default:
            return 0;
    }
}

static void A_Invite(eErrorId result) {
    constexpr std::int32_t invited = 1900024;
    const std::int32_t text = SysPluginNet::CheckSuccess(result) ? invited : TextOf(result);
    if (text) UIPromptMessage::CenterMsg(text);
}

static void A_BlackAdd(eErrorId result) {
    constexpr std::int32_t blocked = 1900023, failed = 1900025;
    if (SysPluginNet::CheckSuccess(result)) {
        UIPromptMessage::CenterMsg(blocked);
        return ZOREvent::Raise(OnInfoBlackUpdate{});
    }
    const std::int32_t text = TextOf(result);
    if (!text) Log::Error("other errorID : {}", Protocol::NameOf(result));
    UIPromptMessage::CenterMsg(text ? text : failed);
}

static const RegProtocol handlers[] = {
    {ePacketId::A_Invite, &A_Invite},
    {ePacketId::A_BlackAdd, &A_BlackAdd},
};
