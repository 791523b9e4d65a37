/*
 * Switches between two images by whether the player is riding, at once when enabled and again at
 * each ride update.
 */
#include "ui/hud/SystemInfoRideBtn.h"

#include "activities/PlayerPartners.h"
#include "activities/PlayerRide.h"
#include "player/PlayerData.h"

COMPONENT(SystemInfoRideBtn);

void SystemInfoRideBtn::Bind(Binder& bind) {
    BIND_FIELDS(bind, _offImg, _onImg);
}

void SystemInfoRideBtn::Enabled() {
    // Replaces the owner from the last time it was enabled, so the new subscription hangs on a
    // fresh one.
    _whileShown = std::make_unique<Tracked>();
    PlayerData::Of<PlayerPartners>().OnUpdateRideEquipStateEvent.Add(
        {_whileShown.get(), [this] { Refresh(); }});
    Refresh();
}

void SystemInfoRideBtn::Refresh() {
    const bool isRiding = PlayerRide::CheckRideEquipState();
    _onImg->SetActive(isRiding);
    _offImg->SetActive(!isRiding);
}
