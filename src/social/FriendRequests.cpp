/*
 * Sends invitations and blocks to the server and tells the player how they went. WhyNotInvite
 * checks a card beforehand, without asking the server; the handlers table ties each answer packet
 * to its function.
 */
#include "social/FriendRequests.h"

#include "engine/core/Log.h"
#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "protocol/PacketIds.h"
#include "session/RefusalText.h"
#include "session/SysPluginNet.h"
#include "session/ZORProtocol.h"
#include "ui/dialog/UIPromptMessage.h"

using Protocol::eErrorId;
using Protocol::Outer::Social::ePacketId;

// The first hit wins: a blocked friend gives 1810092, not 1810091. The own card and one without a
// player id count as nobody.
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

static void A_Invite(eErrorId result) {
    constexpr std::int32_t invited = 1900024;
    if (SysPluginNet::CheckSuccess(result)) UIPromptMessage::CenterMsg(invited);
}

// Only a success raises OnInfoBlackUpdate. A failure that has a refusal text ends at the
// RefusalText check; one without is logged and gets the general message.
static void A_BlackAdd(eErrorId result) {
    constexpr std::int32_t blocked = 1900023, failed = 1900025;
    if (SysPluginNet::CheckSuccess(result)) {
        UIPromptMessage::CenterMsg(blocked);
        return ZOREvent::Raise(OnInfoBlackUpdate{});
    }
    if (RefusalText::Of(result) != 0) return;
    Log::Error("other errorID : {}", Protocol::NameOf(result));
    UIPromptMessage::CenterMsg(failed);
}

static const RegProtocol handlers[] = {
    {ePacketId::A_Invite, &A_Invite},
    {ePacketId::A_BlackAdd, &A_BlackAdd},
};
