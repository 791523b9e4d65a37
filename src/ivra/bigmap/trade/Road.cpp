/*
 * Works out whether an animal can reach a cell, how long it needs and whether the way is hard.
 * Apart from the distance, only the destination matters: its terrain decides whether the animal is
 * at home, and its weather slows it down. Row values, the player's buffs and table variables are
 * gathered here and handed to the formulas of TradeRules.
 */
#include "ivra/bigmap/trade/Road.h"

#include <algorithm>

#include "data/rows/CreaturesRows.h"
#include "data/rows/MapRows.h"
#include "data/rows/SystemRows.h"
#include "ivra/player/Progress.h"
#include "ivra/tables/Table.h"
#include "ivra/tables/Tables.h"
#include "ivra/world/Weather.h"
#include "native/Read.h"
#include "protocol/TradeRules.h"
#include "protocol/enums/PlayerEnums.h"

using Protocol::Data::PartnerData;

namespace {

const MapAreaTerrain* TerrainOf(std::uint32_t cell) {
    const auto* area = tables::Find<MapAreaLayout>(BigMapGrid::AreaOfGrid(cell));
    return area ? tables::Find<MapAreaTerrain>(area->AreaType) : nullptr;
}
float WeatherSlows(std::uint32_t cell) {
    const WeatherAbout* weather = weather::At(BigMapGrid::AreaOfGrid(cell));
    // The table counts in thousandths: 150 becomes 0.15.
    return weather ? static_cast<float>(weather->TradeDisasterEffect) / 1000 : 0;
}

bool IsAtHome(const RideList& row, const MapAreaTerrain* terrain) {
    return terrain && std::ranges::count(ListOf<std::int32_t>(row.AdaptEnvirenment), terrain->Pkey) > 0;
}

/// The player's bonus for all animals, and where this one is at home that of the terrain. The terrains'
/// follow the general one.
float WithBonus(std::int32_t number, eBuffType forAll, const MapAreaTerrain* home, std::int32_t limit) {
    const auto type = static_cast<std::int32_t>(forAll);
    std::int32_t bonus = buffs::Value(type);
    // The buff for a terrain is found by counting on from the general one: row 3 uses its number
    // plus 3. This relies on the order of eBuffType.
    if (home) bonus += buffs::Value(type + home->Pkey % tables::rowsPerTable);
    return TradeRules::WithBonus(number, bonus, tables::Variable(limit, 0));
}

}  // namespace

bool road::CanReach(const PartnerData& ride, std::uint32_t from, std::uint32_t to) {
    const auto* row = tables::Find<RideList>(ride.PKey);
    if (!row) return false;
    const MapAreaTerrain* terrain = TerrainOf(to);
    const float range = WithBonus(row->DistanceLimit, eBuffType::Buff_HorseDistUp,
                                  IsAtHome(*row, terrain) ? terrain : nullptr, 173);
    // Both sides lose their fractions first, so a range of 12.2 still reaches a distance of 12.9.
    return static_cast<std::int32_t>(range) >= static_cast<std::int32_t>(TradeRules::Distance(from, to));
}

std::uint64_t road::Time(const PartnerData& ride, std::uint32_t from, std::uint32_t to) {
    const auto* row = tables::Find<RideList>(ride.PKey);
    if (!row) return 0;
    const MapAreaTerrain* terrain = TerrainOf(to);
    // Unknown terrain counts as easy: normal speed, but no bonus for being at home. It also means
    // that terrain is never null where its slowdown is read below.
    const bool isAtHome = IsAtHome(*row, terrain), isEasy = isAtHome || !terrain;
    const float speed = WithBonus(isEasy ? row->TradeSpeed : row->UnfitSpeed, eBuffType::Buff_HorseSpeedUp,
                                  isAtHome ? terrain : nullptr, 172);
    if (speed <= 0) return 0;
    const float landSlows = isEasy ? 0 : static_cast<float>(terrain->TadeRideSpeedDown) / 1000;
    return static_cast<std::uint64_t>(
        TradeRules::Seconds(TradeRules::Distance(from, to), speed,
                            {static_cast<float>(tables::Variable(22, 0)) / 1000, WeatherSlows(to), landSlows,
                             static_cast<float>(tables::Variable(108, 0))}));
}

bool road::IsHard(const PartnerData& ride, std::uint32_t to) {
    constexpr float wet = 0.1f;  // clouds alone slow down less
    const auto* row = tables::Find<RideList>(ride.PKey);
    // Here an unknown animal or unknown terrain counts as hard.
    return !row || !IsAtHome(*row, TerrainOf(to)) || WeatherSlows(to) > wet;
}
