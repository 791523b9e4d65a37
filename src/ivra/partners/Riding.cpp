// Saddling an animal, getting on and off.

#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/partners/Rides.h"
#include "ivra/partners/Settled.h"
#include "ivra/player/Profile.h"

namespace {

using Protocol::eErrorId;
using namespace Protocol::Outer;

std::int32_t leftSaddle = 0;  // whose saddle waits at home; 0 for none

const state::Kept keptLeftSaddle("rideLeftSaddle", leftSaddle);

// Clears any waiting saddle first, so each new choice of ride cancels it; a caller that wants one
// to wait must set `leftSaddle` after this returns. The avatar is changed before the client hears
// of it.
void Tell(std::int32_t partner, std::int32_t look, bool isRiding) {
    leftSaddle = 0;
    TheProfile().looks.Avatar.setRideData(partner, look, isRiding);
    state::Changed();
    network::Send(Refresh::ePacketId::N_RefreshRide, partner, look, Bool8{isRiding});
}

// An unowned ride, an expired rental and one that is dispatched are refused before anything
// changes. On success the ride is saddled but nobody sits on it yet, so getting on takes a
// `Q_Ride` of its own.
eErrorId Saddle(std::int32_t partner) {
    const auto* ride = rides::Find(partner);
    if (!ride) return eErrorId::PlayerPartner_PartnerNotOwned;
    if (rides::IsOver(*ride)) return eErrorId::PlayerPartner_RentExpire;
    if (ride->Dispatch != 0) return eErrorId::PlayerPartner_Dispatch;
    Tell(partner, ride->PKeyBiology, false);
    return eErrorId::Success;
}

/// Whoever is on foot may get off, too: some windows ask for it before they open.
eErrorId GetOn(bool isRiding) {
    const auto& avatar = TheProfile().looks.Avatar;
    // With no ride, only getting on is refused; getting off succeeds and sends no refresh.
    if (avatar.RidePartnerId == 0) return isRiding ? eErrorId::PlayerPartner_NotRide : eErrorId::Success;
    Tell(avatar.RidePartnerId, avatar.RideAvatar, isRiding);
    return eErrorId::Success;
}

const network::On saddle(12001, "Q_Equip", 8, [](network::Request& request) {
    const auto partner = request.Read<std::int32_t>();
    const eErrorId result = Saddle(partner);
    network::Send(Ride::ePacketId::A_Equip, result, partner);
});
const network::On unsaddle(12003, "Q_UnEquip", 4, [](auto&) {
    rides::TakeSaddleOff();
    network::Send(Ride::ePacketId::A_UnEquip, eErrorId::Success);
});
const network::On getOn(12005, "Q_Ride", 4,
                        [](auto&) { network::Send(Ride::ePacketId::A_Ride, GetOn(true)); });
const network::On getOff(12007, "Q_UnRide", 4,
                         [](auto&) { network::Send(Ride::ePacketId::A_UnRide, GetOn(false)); });

}  // namespace

bool rides::IsSaddled(std::int32_t partner) {
    return TheProfile().looks.Avatar.RidePartnerId == partner;
}
void rides::TakeSaddleOff() {
    Tell(0, 0, false);
}

// The wearer has to be read before the saddle comes off and stored afterwards, because `Tell`
// resets both the avatar's ride and `leftSaddle`. With nothing saddled this stores 0.
void rides::LeaveSaddle() {
    const std::int32_t wearer = TheProfile().looks.Avatar.RidePartnerId;
    TakeSaddleOff();
    leftSaddle = wearer;
}
void rides::FindSaddle(const Protocol::Data::PartnerData& ride) {
    if (leftSaddle != ride.PartnerId) return;
    // The waiting ends here even when the ride has settled or its rental is over; it then stays
    // unsaddled.
    leftSaddle = 0;
    if (!settled::Is(ride.PartnerId) && !IsOver(ride)) Tell(ride.PartnerId, ride.PKeyBiology, false);
}
