/*
 * Swaps two pictures by whether a ride is equipped, on being enabled and at each event until
 * Disabled drops the tracker.
 */
#include "hud/SystemInfoRideBtn.h"

#include "player/PlayerData.h"
#include "player/partners/PlayerPartners.h"
#include "world/entities/players/PlayerRide.h"

COMPONENT(SystemInfoRideBtn);

void SystemInfoRideBtn::Bind(Binder& bind) {
    BIND_FIELDS(bind, _offImg, _onImg);
}

void SystemInfoRideBtn::Enabled() {
    _whileShown = std::make_unique<Tracked>();
    PlayerData::Of<PlayerPartners>().OnUpdateRideEquipStateEvent.Add(
        {_whileShown.get(), [this] { Refresh(); }});
    // What changed while it was disabled raised no call here.
    Refresh();
}

void SystemInfoRideBtn::Refresh() {
    const bool isRiding = PlayerRide::CheckRideEquipState();
    _onImg->SetActive(isRiding);
    _offImg->SetActive(!isRiding);
}
