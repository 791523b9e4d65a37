#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "protocol/records/DomainRecords.h"
#include "protocol/records/PlayerRecords.h"
#include "protocol/records/farm/PlantRecords.h"

class Domain;

/// The plots of all farms, by the village's owner. They are kept, and grow by the server's clock.
namespace plots {

struct Farm {
    std::vector<UpdatePlant> all;
    std::uint64_t made = 0;       // plots so far
    std::uint64_t laidUntil = 0;  // an invented owner works on the farm again then
};
/// Of the village that the player is in.
Farm& TheFarm();

/// Whether a plot of that farm is on the cell.
bool IsAt(const Domain& domain, GridPosition cell);
/// The player's own.
std::int32_t Count();

/// Has the client know the plots of this farm, and no others.
void Announce(const Domain& domain);

/// Some of the player's own.
using Which = std::function<bool(const UpdatePlant&)>;
/// The seeds of what grows on them.
std::vector<ItemData> SeedsOn(const Which& which);
/// They are gone.
void Clear(const Which& which);

/// Each plot of any farm has a number of its own, and buildings have others.
inline constexpr std::uint64_t firstId = 1'000'000;
constexpr std::uint64_t IdOfOthers(std::uint32_t owner, std::uint64_t made) {
    return (std::uint64_t{owner} << 32) + made;
}
/// The farms that invented owners will have worked on by the next visit.
void ForgetOthers();

/// Sown now. Nothing for a crop that isn't in the tables.
void Sow(UpdatePlant& plot, std::int32_t crop);

}  // namespace plots
