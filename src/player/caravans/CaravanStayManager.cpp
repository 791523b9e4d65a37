/*
 * Keeps the stay unit with the earliest CloseTime and, once it can no longer be used, calls the
 * given function and picks the next.
 */
#include "player/caravans/CaravanStayManager.h"

#include <algorithm>

#include "player/PlayerData.h"
#include "player/caravans/PlayerCaravans.h"

COMPONENT(CaravanStayManager);

void CaravanStayManager::checkToEnable(Callback<void()> onNextTimeoutFunc) {
    _onNextTimeoutFunc = std::move(onNextTimeoutFunc);
    const auto stations = PlayerData::Of<PlayerCaravans>().getCanStayDatas();
    const auto first = std::ranges::min_element(stations, {}, &Protocol::Data::sStayUnitData::CloseTime);
    // With no stations there is nothing to wait for, and the component is switched off.
    _nextTimeoutData = first == stations.end() ? std::nullopt : std::optional(*first);
    SetOn(_nextTimeoutData.has_value());
}

void CaravanStayManager::Update() {
    if (!_nextTimeoutData || PlayerCaravans::checkCanStay(*_nextTimeoutData)) return;
    _onNextTimeoutFunc();
    // Passed as a copy, so the move inside does not empty the function before it is stored again.
    checkToEnable(_onNextTimeoutFunc);
}
