#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/math/Vector.h"
#include "protocol/records/PartnerRecords.h"

struct MapAreaTerrain;
struct RideList;

/// Sums for sending caravans: how far, how long, which of them, with which ride. All of it as things are at
/// the moment.
namespace TradeWarService {

/// Seconds from one cell of the player's region to another. `distance` is set in any case. No time for a ride
/// that the player hasn't got or that doesn't move; without a terrain nothing slows it down.
std::optional<float> CalculateTime(std::uint32_t startGrid, std::uint32_t endGrid, std::int32_t rideGroup,
                                   const std::optional<MapAreaTerrain>& terrain, float& distance);

/// Cells, straight over the ground.
float MathDistance(std::uint32_t startGrid, std::uint32_t endGrid);
float MathDistance(Vector3 start, Vector3 end);

/// How much the weather in an area slows caravans down: a share of the time.
float GetDisasterVariable(std::int32_t areaKey);
/// Whether a ride is at home on a terrain: a full key of `MapAreaTerrain`.
bool CheckAdaptEnvirenment(const RideList& ride, std::int32_t terrainPkey);

/// "01:23:45"; hours go on beyond 99.
std::string GetTimeFormat(std::int32_t seconds);

/// The number of a caravan that can leave from home; `noCaravan` for none.
constexpr std::uint8_t noCaravan = 255;
std::uint8_t GetIdleCaravanInHomeIndex();
/// Whether some idle caravan isn't at that cell. Empty slots count, too.
bool HasCaravanToStay(std::uint32_t grid);
/// The rides that can go there to stay, without those that do so already.
std::vector<Protocol::Data::PartnerData> GetCanStayRideDatas(std::uint32_t grid);

// Places

/// The cell of the player's village; 0 outside the map.
std::uint32_t VillageGrid();
/// Where one of the player's rides is: at a station or at home.
std::uint32_t getRideGrid(std::int32_t partnerId);

}  // namespace TradeWarService
