/*
 * Answers the questions that come up before a caravan leaves: how far, how long, from which cell
 * and with which caravan or ride. The functions keep nothing between calls and read the player's
 * records, the tables and the weather afresh. CalculateTime brings most of it together: it takes
 * distance, speed and the slowdown by weather and land, and leaves the final formula to
 * TradeRules.
 */
#include "bigmap/trade/TradeWarService.h"

#include <algorithm>

#include <fmt/format.h>

#include "bigmap/places/BigMapRegion.h"
#include "bigmap/units/BigMapEntity.h"
#include "data/GameDataManager.h"
#include "data/rows/CreaturesRows.h"
#include "data/rows/MapRows.h"
#include "native/Read.h"
#include "player/PlayerData.h"
#include "player/caravans/PlayerCaravans.h"
#include "player/partners/PartnerService.h"
#include "player/partners/PlayerPartners.h"
#include "protocol/TradeRules.h"
#include "session/TimeComponent.h"

using Protocol::eBigMapCaravanState;
using Protocol::eRideState;
using Protocol::Data::PartnerData;
using Protocol::Data::sCaravanFullData;

namespace {

// The tables hold shares as whole thousandths: 150 becomes 0.15.
float Thousandths(std::int32_t number) {
    return static_cast<float>(number) / 1000;
}

const std::vector<sCaravanFullData>& Caravans() {
    return PlayerData::Of<PlayerCaravans>().GetPlayerCaravanFullDatas();
}

}  // namespace

std::optional<float> TradeWarService::CalculateTime(std::uint32_t startGrid, std::uint32_t endGrid,
                                                    std::int32_t rideGroup,
                                                    const std::optional<MapAreaTerrain>& terrain,
                                                    float& distance) {
    constexpr std::int32_t perCell = 22, atLeast = 108, noTerrain = -1;
    const Vector3 end = BigMapRegion::UnitGridToPos(endGrid, 0);
    // Written before the first return, so a caller can show the distance even when there is no
    // time to show.
    distance = MathDistance(BigMapRegion::UnitGridToPos(startGrid, 0), end);
    const PartnerData* ride = PlayerData::Of<PlayerPartners>().TryGetPartnerData(rideGroup);
    const auto row = ride ? PlayerData::Of<PartnerService>().rideData.GetListData(*ride) : std::nullopt;
    if (!row) return std::nullopt;

    // Starts as true, so the land costs nothing unless GetRideTradeSpeed reports that the ride
    // isn't at home there.
    bool isAtHome = true;
    const float speed =
        PlayerPartners::GetRideTradeSpeed(*row, true, terrain ? terrain->Pkey : noTerrain, &isAtHome);
    // A ride that doesn't move would never arrive, so no speed of zero or less may reach the
    // formula.
    if (speed <= 0) return std::nullopt;
    // The weather is that of the area around the destination; the areas crossed on the way aren't
    // looked at.
    const float weatherSlows = GetDisasterVariable(BigMapRegion::GetAreaKey(end.x, end.z));
    // A ride away from home on land with a value of 200 gets a share of 0.2; at home, or with no
    // terrain given, it is 0.
    const float landSlows = isAtHome || !terrain ? 0 : Thousandths(terrain->TadeRideSpeedDown);
    return TradeRules::Seconds(
        distance, speed,
        {Thousandths(GameDataManager::GetVariableInteger(perCell, 0)), weatherSlows, landSlows,
         static_cast<float>(GameDataManager::GetVariableInteger(atLeast, 0))});
}

float TradeWarService::MathDistance(std::uint32_t startGrid, std::uint32_t endGrid) {
    return TradeRules::Distance(startGrid, endGrid);
}
float TradeWarService::MathDistance(Vector3 start, Vector3 end) {
    // Only x and z count. The height y is left out, so hills don't lengthen a trip.
    return TradeRules::Distance(start.x, start.z, end.x, end.z);
}

float TradeWarService::GetDisasterVariable(std::int32_t areaKey) {
    // Key 0 stands for no area and skips the lookup. Both that and an area without weather end in
    // 0, which means no slowdown.
    const auto weather = areaKey != 0 ? TimeComponent::GetNowWeatherDate(areaKey) : std::nullopt;
    return weather ? Thousandths(weather->TradeDisasterEffect) : 0;
}

bool TradeWarService::CheckAdaptEnvirenment(const RideList& ride, std::int32_t terrainPkey) {
    const auto terrains = ListOf<std::int32_t>(ride.AdaptEnvirenment);
    // A ride with an empty list is at home nowhere.
    return std::ranges::find(terrains, terrainPkey) != terrains.end();
}

std::string TradeWarService::GetTimeFormat(std::int32_t seconds) {
    // 3725 seconds give 1 hour, 2 minutes and 5 seconds, thus "01:02:05".
    return fmt::format("{:02}:{:02}:{:02}", seconds / 3600, seconds % 3600 / 60, seconds % 60);
}

std::uint8_t TradeWarService::GetIdleCaravanInHomeIndex() {
    const auto& caravans = Caravans();
    // The limit is raised to at least 0 before the cast, since a negative number would turn into a
    // huge unsigned one. Caravans beyond the allowed count are ignored even if they are in the
    // list.
    const std::size_t count = std::min<std::size_t>(
        caravans.size(), static_cast<std::size_t>(std::max(PlayerCaravans::maxCaravanCount(), 0)));
    // The first match wins. Being idle isn't enough: a caravan with a partner already has its ride
    // and is passed over.
    for (std::size_t index = 0; index < count; ++index)
        if (const auto& move = caravans[index].MoveData;
            move.CaravanState == eBigMapCaravanState::Idle && move.PartnerId < 1)
            return static_cast<std::uint8_t>(index);
    return noCaravan;
}

bool TradeWarService::HasCaravanToStay(std::uint32_t grid) {
    return std::ranges::any_of(Caravans(), [grid](const sCaravanFullData& caravan) {
        return caravan.MoveData.CaravanState == eBigMapCaravanState::Idle && caravan.StayGrid != grid;
    });
}

std::vector<PartnerData> TradeWarService::GetCanStayRideDatas(std::uint32_t grid) {
    std::vector<PartnerData> rides = PlayerData::Of<PlayerPartners>().GetTradeRideDatas();
    // The state is tested first, so a caravan is looked up only for rides that stay somewhere.
    // Those staying at another cell are kept, as they can move here.
    std::erase_if(rides, [grid](const PartnerData& ride) {
        return ride.RideState() == eRideState::Stay &&
               PlayerData::Of<PlayerCaravans>().GetPlayerCaravanDataByRideGroup(ride.PartnerId).StayGrid ==
                   grid;
    });
    return rides;
}

std::uint32_t TradeWarService::VillageGrid() {
    const BigMapEntity* village = BigMapEntity::mainPlayer();
    return village ? village->SelfUnit.Grid : 0;
}

std::uint32_t TradeWarService::getRideGrid(std::int32_t partnerId) {
    const auto* caravan = PlayerData::Of<PlayerCaravans>().TryGetPlayerCaravanDataByRideGroup(partnerId);
    return caravan ? caravan->StayGrid : VillageGrid();
}
