#include "avatar/RoleMessages.h"

#include <utility>

#include "events/PlayerEvents.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/cards/MeishiManager.h"
#include "player/cards/MeishiRequests.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/SysPluginNet.h"
#include "session/ZORProtocol.h"

using Protocol::eErrorId;
using Protocol::Outer::Character::ePacketId;

namespace {

FixedText<33> origName;         // until the server has agreed to another
bool isNameAsked = false;       // its answer is awaited
std::int32_t askedProfile = 0;  // the picture that it is asked for

PlayerProfile& Profile() {
    return PlayerData::Of<PlayerProfile>();
}

void Tell(OnProfileAnswered::What what, eErrorId result) {
    ZOREvent::Raise(OnProfileAnswered{what, result});
}

void Response_A_AlterRoleName(eErrorId result) {
    isNameAsked = false;
    const bool isAgreed = SysPluginNet::CheckSuccess(result);
    if (isAgreed) {
        auto& cards = MeishiManager::Instance();
        auto card = cards.GetMeishiInCache(Profile().PlayerId());
        if (card.PlayerId != 0) {
            card.RoleName = Profile().looks.RoleName;
            cards.SetMeishiCache(card);
        }
        ZOREvent::Raise(OnRoleNameChanged{});
    } else {
        Profile().looks.RoleName = origName;
    }
    Tell(OnProfileAnswered::What::Name, result);
}

void Response_A_AlterProfile(eErrorId result) {
    if (SysPluginNet::CheckSuccess(result)) {
        Profile().data.PKeyProfile = Profile().resume.PKeyProfile = askedProfile;
        const std::uint32_t id = Profile().PlayerId();
        MeishiManager::Instance().UpdateMeishiCacheProfile(id, askedProfile);
        if (const auto card = CardOf(id)) ZOREvent::Raise(OnGetMeishi{*card});
    }
    Tell(OnProfileAnswered::What::Picture, result);
}

/// The next connection tells which name the player has.
const RegEvent forgetName(+[](const OnConnectionLost&) {
    if (std::exchange(isNameAsked, false)) Profile().looks.RoleName = origName;
});

const RegProtocol handlers[] = {
    {ePacketId::A_AlterRoleName, &Response_A_AlterRoleName},
    {ePacketId::A_AlterProfile, &Response_A_AlterProfile},
};

}  // namespace

void ZORProtocol::Response_Q_AlterRoleName(std::string_view changeName) {
    origName = Profile().looks.RoleName;
    Profile().looks.RoleName = changeName;
    isNameAsked = true;
    Send(ePacketId::Q_AlterRoleName, Profile().looks.RoleName);
}

void ZORProtocol::Response_Q_AlterProfile(std::int32_t profilePKey) {
    askedProfile = profilePKey;
    Send(ePacketId::Q_AlterProfile, profilePKey);
}
