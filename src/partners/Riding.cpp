// Getting on and off the player's animals.

#include "events/PartnerEvents.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "partners/PartnerShowProcess.h"
#include "player/PlayerData.h"
#include "player/partners/PartnerRequests.h"
#include "player/partners/PlayerPartners.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/SendOnce.h"
#include "session/SysPluginNet.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/entities/players/PlayerRide.h"

namespace {

using Protocol::eErrorId;
using Protocol::Data::PartnerData;
using Protocol::Outer::Ride::ePacketId;

/// Once the animal that was asked for is saddled, the player gets on.
bool isGettingOn = false;

void GetOn(const OnEquiped& saddled) {
    // Any answer uses up the wish, also a failed one. Otherwise a ride saddled later for another
    // reason would be mounted unasked.
    if (std::exchange(isGettingOn, false) && saddled.success) ZORProtocol::Request_Q_Ride();
}
const RegEvent listeners[] = {&GetOn, +[](const OnConnectionLost&) { isGettingOn = false; }};

void Response_A_Equip(eErrorId result, std::int32_t) {
    const bool isSaddled = SysPluginNet::CheckSuccess(result);
    // Raised before AutoRemovePartnerShow, because listeners clear the ride noted as being
    // saddled, and the run started there may note a new one.
    ZOREvent::Raise(OnEquiped{isSaddled});
    if (isSaddled) AutoRemovePartnerShow();
}
void Response_A_UnEquip(eErrorId result) {
    ZOREvent::Raise(OnUnEquiped{SysPluginNet::CheckSuccess(result)});
}
void Response_A_Ride(eErrorId result) {
    SysPluginNet::CheckSuccess(result);
}
void Response_A_UnRide(eErrorId result) {
    // Raised after a refusal too, with false, so that those who wait for the player to get off
    // learn of it either way.
    ZOREvent::Raise(OnUnRided{SysPluginNet::CheckSuccess(result)});
}
const RegProtocol handlers[] = {
    {ePacketId::A_Equip, &Response_A_Equip},
    {ePacketId::A_UnEquip, &Response_A_UnEquip},
    {ePacketId::A_Ride, &Response_A_Ride},
    {ePacketId::A_UnRide, &Response_A_UnRide},
};

}  // namespace

bool PlayerRide::GetOff() {
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    // Taken out on its own line, so that the wish is forgotten whatever the conditions below say.
    const bool isSaddling = std::exchange(isGettingOn, false);
    // Getting on may be at three stages: the saddle is asked for, the ride request awaits its
    // answer, or the player already sits. In each of them getting off is requested.
    const bool rides =
        isSaddling || ZORProtocol::IsWaiting(ePacketId::Q_Ride) || (player && player->looks.Avatar.RideState);
    if (rides) ZORProtocol::Request_Q_UnRide();
    return rides;
}

void PlayerRide::SetUpRide(bool autoEquip, bool showErrWhenFail) {
    constexpr std::int32_t noAnimal = 1810292;
    const auto& partners = PlayerData::Of<PlayerPartners>();
    std::int32_t first = 0;
    for (const PartnerData& ride : partners.GetPartnerDatas(PartnerType::Ride)) {
        // A saddled ride wins wherever it stands in the list. With 3 unsaddled and 8 saddled, 3 is
        // only remembered and 8 is ridden.
        if (PlayerPartners::CheckRideEquiped(ride.PartnerId)) return ZORProtocol::Request_Q_Ride();
        // Zero means none found yet, so only the first ride whose rent isn't over is kept.
        if (first == 0 && !partners.IsRentOver(Protocol::eRentType::Ride, ride.PKey)) first = ride.PartnerId;
    }
    if (first == 0) {
        if (showErrWhenFail) UIPromptMessage::CenterMsg(noAnimal);
    } else if (autoEquip) {
        // Keeps what the request returns: if it returns false, no getting on is awaited.
        // Request_Q_Ride follows in GetOn once the server has confirmed the saddle.
        isGettingOn = ZORProtocol::Request_Q_Equip(first);
    }
}
