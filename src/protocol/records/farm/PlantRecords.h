#pragma once

#include "protocol/ErrorId.h"
#include "protocol/records/BuildingRecords.h"

// Plots, as the client and the game library tell each other of them.

/// `Remove`: the plot has gone.
enum class ePlantState : std::uint8_t { None, Format, Grow, Remove };

/// A plot. Times are the server's, in milliseconds.
struct UpdatePlant {
    std::uint64_t DomainId = 0;
    std::uint64_t DomainObjId = 0;  // the plot's id
    sDomainPosition Pos;
    std::int32_t PKeyPlant = 0;  // full `FarmProductList` key
    ePlantState status{};
    std::uint64_t BeginTime = 0, FinishTime = 0;  // it grows from then on; it is ripe then
    std::int32_t PkeyWatering = 0;                // the owner's watering, 0 for none
    std::uint32_t WateringGuestId = 0;            // who watered it, 0 for nobody
    std::uint32_t HarvestGuestId = 0;             // who harvested it
    std::int32_t RemainHavestNum = 0;             // harvests left of a crop that bears again

    // For the server's time now. In its very last millisecond a crop is neither.
    bool IsRipe(std::uint64_t now) const { return status == ePlantState::Grow && FinishTime < now; }
    bool IsGrowing(std::uint64_t now) const { return status == ePlantState::Grow && now < FinishTime; }
};
static_assert(PackedSize<UpdatePlant> == 58);

namespace PlantRecords {

/// How a harvest went, the player's own or one in another village.
struct A_Harvest {
    Protocol::eErrorId Result{};
    std::uint64_t DomainObjectId = 0;  // the plot's id
    std::int32_t GetItemId = 0;
    std::uint16_t GetItemNum = 0;
    std::uint32_t GetExp = 0;
    std::int32_t BonusSeedItemId = 0;
    std::uint16_t BonusSeedItemNum = 0;
};
static_assert(PackedSize<A_Harvest> == 28);
using A_GuestHarvest = A_Harvest;

}  // namespace PlantRecords
