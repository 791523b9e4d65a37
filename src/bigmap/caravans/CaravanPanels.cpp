/*
 * Turns a caravan's record into texts for its remaining time and its place, and carries out two
 * orders, the call home and the camera's flight. It holds no state of its own: the player's data
 * supplies the partner and takes in the server's answer.
 */
#include "bigmap/caravans/CaravanPanels.h"

#include <fmt/format.h>

#include "bigmap/camera/BigMapCameraAnimation.h"
#include "bigmap/places/BigMapRegion.h"
#include "bigmap/trade/TradeWarService.h"
#include "bigmap/windows/UIBigMapTouch.h"
#include "data/AddressReader.h"
#include "data/StringReader.h"
#include "player/PlayerData.h"
#include "player/caravans/CaravanRequests.h"
#include "player/caravans/PlayerCaravans.h"
#include "player/partners/PlayerPartners.h"
#include "protocol/BigMapGrid.h"
#include "session/TimeComponent.h"

std::string CaravanPanels::TimeLeft(const Protocol::Data::sCaravanMoveData& caravan) {
    const std::uint64_t end = caravan.StartTime + caravan.NeedTime, now = TimeComponent::GetServerTime();
    // StartTime and NeedTime are in seconds, the server's time in milliseconds. With an end at 160
    // and a server time of 130500 this gives 160 - 130 = 30. From 160000 on it is 0, since the
    // unsigned difference would wrap.
    return StringReader::GetCountDownTime(now < end * 1000 ? end - now / 1000 : 0);
}

std::string CaravanPanels::Coordinates(Vector3 place) {
    const auto counted = [](float coordinate) {
        // Coordinates of 0 and of BigMapGrid::width both give 1.
        return static_cast<int>(coordinate) % BigMapGrid::width + 1;
    };
    return fmt::format("x:{},Y:{}", counted(place.x), counted(place.z));
}

void CaravanPanels::CallHome(const Protocol::Data::sCaravanMoveData& caravan) {
    const auto* ride = PlayerData::Of<PlayerPartners>().TryGetPartnerData(caravan.PartnerId);
    const std::uint32_t home = TradeWarService::VillageGrid();
    if (!ride || home == 0) return;
    // What has become of the caravan is asked for later, and nobody calls it again until then.
    const auto leaves = [](bool isDone, const auto& answer) {
        if (!isDone) return;
        auto& caravans = PlayerData::Of<PlayerCaravans>();
        // The answer replaces the journey alone; the rest of the record, such as StayGrid, stays
        // as it was.
        auto called = caravans.GetPlayerCaravanDataByIndex(answer.Data.Idx);
        called.MoveData = answer.Data;
        caravans.UpdatePlayerCaravanFullData(called);
    };
    ZORProtocol::Request_Q_SendCaravanStay({home, caravan.Idx, ride->PartnerId, ride->Level},
                                           {Forever(), leaves});
}

void CaravanPanels::LookAt(Vector3 place) {
    constexpr std::int32_t found = 89000047;
    UIBigMapTouch::LeavePlace();
    if (BigMapCameraAnimation* camera = BigMapCameraAnimation::instance())
        camera->Play(BigMapRegion::UnitPosToPos(place, true), 0, AddressReader::GetAddress(found));
}
