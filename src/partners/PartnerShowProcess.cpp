/*
 * Carries the player's choices about ride and village to the server, one settling at a time.
 * BeginPartnerShowProcess asks for the ride, then sends the front of partnerShowCache; each answer
 * reaches PartnerShowProcessing, which removes that entry and sends the next until the queue is
 * empty. All state lives in PartnerShowing: saddling is the ride asked for, and sending holds the
 * screen lock and also marks that a run is under way. After a lost connection, OnReadyGame takes
 * up what is left.
 */
#include "partners/PartnerShowProcess.h"

#include "engine/Frame.h"
#include "events/PartnerEvents.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "partners/UIPartnerNew.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/partners/PartnerRequests.h"
#include "player/partners/PartnerShowing.h"
#include "player/partners/PlayerPartners.h"
#include "ui/UIManager.h"
#include "ui/dialog/ScreenLock.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/entities/players/PlayerRide.h"

namespace {

PartnerShowing& Showing() {
    return PlayerData::Of<PartnerShowing>();
}

void SetPartnerToRide(std::int32_t chosen) {
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    if (PlayerPartners::CheckRideEquiped(chosen) || !player) return;
    // Noted before the requests go out. OnEquiped and OnUnEquiped clear it; if the connection goes
    // first, it is still there for OnReadyGame to ask again.
    Showing().saddling = chosen;
    if (player->looks.Avatar.RideState) ZORProtocol::Request_Q_UnRide();
    if (chosen != 0)
        ZORProtocol::Request_Q_Equip(chosen);
    else
        ZORProtocol::Request_Q_UnEquip();
}

bool SendFirstShowPartnerCacheData() {
    if (Showing().partnerShowCache.empty()) return false;
    // The entry is read but stays in the queue until its answer comes, so one cut off by a lost
    // connection is sent again.
    const auto [partner, shows] = Showing().partnerShowCache.front();
    ZORProtocol::Request_Q_Settled(partner, shows);
    return true;
}

void EndPartnerShowProcess() {
    Showing().sending.reset();
    Showing().forgetCacheRidePartner();
}

/// An answer was lost, and the player may act again: the rest goes out at once.
void SendTheRest() {
    // The queue is emptied before sending and the lock is dropped afterwards, so late answers find
    // no run under way and send nothing twice.
    for (const auto& [partner, shows] : std::exchange(Showing().partnerShowCache, {}))
        ZORProtocol::Request_Q_Settled(partner, shows);
    EndPartnerShowProcess();
}

/// What a lost connection cuts short begins anew with the next one.
const RegEvent line[] = {
    +[](const OnEquiped&) { Showing().saddling.reset(); },
    +[](const OnUnEquiped&) { Showing().saddling.reset(); },
    +[](const OnConnectionLost&) { Showing().sending.reset(); },
    +[](const OnReadyGame&) {
        // Taken out first, because both branches below may set it anew through SetPartnerToRide.
        const auto asked = std::exchange(Showing().saddling, std::nullopt);
        if (Showing().enabledCatchRidePartner() && !UIManager::IsShow<UIPartnerNew>())
            BeginPartnerShowProcess();
        else if (asked)
            SetPartnerToRide(*asked);
    },
};

}  // namespace

void BeginPartnerShowProcess() {
    SetPartnerToRide(Showing().CacheRidePartner());
    Showing().dropUnchanged();
    // The player leaves, and won't wait.
    if (UIManager::IsUnloading() || Frame::IsQuitting()) return SendTheRest();
    // Has to be set before the first request: PartnerShowProcessing ignores answers while it is
    // empty.
    Showing().sending = std::make_shared<ScreenLock>(+[] { SendTheRest(); });
    if (!SendFirstShowPartnerCacheData()) EndPartnerShowProcess();
}

void PartnerShowProcessing(std::int32_t finishKey) {
    if (!Showing().sending) return;
    std::erase_if(Showing().partnerShowCache, [=](const auto& change) { return change.first == finishKey; });
    if (!SendFirstShowPartnerCacheData()) EndPartnerShowProcess();
}

void AutoRemovePartnerShow() {
    const std::int32_t saddled = PlayerData::Of<PlayerProfile>().looks.Avatar.RidePartnerId;
    if (Showing().enabledCatchRidePartner() || !Showing().checkPartnerShowing(saddled)) return;
    Showing().initPartnerShowCache();
    // If ride 7 has just been saddled and lives in the village, 7 with false is queued, and the
    // usual run sends it.
    Showing().addPartnerShowCache(saddled, false);
    BeginPartnerShowProcess();
}
