/*
 * Finds the player's rented ride, tells whether its time is over, and if wanted ends its use. With
 * the partner window's choices open, the changes go into its cache; otherwise they are requested
 * at once.
 */
#include "partners/RentedRide.h"

#include "player/PlayerData.h"
#include "player/partners/PartnerRequests.h"
#include "player/partners/PartnerShowing.h"
#include "player/partners/PlayerPartners.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/entities/players/PlayerRide.h"

using Protocol::Data::PartnerData;

/// While the partner window is open both are changes of its.
static void EndUse(std::int32_t ride, const PlayerPartners::RideUse& use) {
    auto& showing = PlayerData::Of<PartnerShowing>();
    const bool isInWindow = showing.enabledCatchRidePartner();
    if (use.isEquiped && isInWindow) {
        showing.SetCacheRidePartner(0);
    } else if (use.isEquiped) {
        const PlayerEntity* player = PlayerEntity::mainPlayer();
        if (player && player->looks.Avatar.RideState) ZORProtocol::Request_Q_UnRide();
        ZORProtocol::Request_Q_UnEquip();
    }
    if (use.isShowing && isInWindow)
        showing.addPartnerShowCache(ride, false);
    else if (use.isShowing)
        ZORProtocol::Request_Q_Settled(ride, false);
}

RentedRideState CheckDealTimeoutRentRideData(bool endAnyUsing) {
    const auto& partners = PlayerData::Of<PlayerPartners>();
    for (const PartnerData& ride : partners.GetPartnerDatas(PartnerType::Ride)) {
        const auto state = partners.CheckRentState(Protocol::eRentType::Ride, ride.PKey);
        // No state means that this ride isn't rented. The first rented one settles the answer, and
        // later ones aren't looked at.
        if (!state) continue;
        if (!state->isTimeOut) return {state->rent, false, false};
        // Read before EndUse, so isUsing tells how things stood before. A ride out trading counts
        // as used too, though EndUse does nothing about trading.
        const auto use = PlayerPartners::CheckRideState(ride);
        if (endAnyUsing) EndUse(ride.PartnerId, use);
        return {state->rent, true, use.isTrading || use.isEquiped || use.isShowing};
    }
    // The defaults say no rent, time over and not in use.
    return {};
}
