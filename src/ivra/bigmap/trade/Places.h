#pragma once

#include <cstdint>
#include <vector>

struct MapAreaStronghold;
struct TradeBaseList;

/// Where the player can trade, on the cells of their region.
namespace trade {

constexpr std::int32_t travelling = 1000;

struct Place {
    std::int32_t key = 0;  // row of `MapAreaStronghold`; of a travelling market 1000 and its land
    std::int32_t land = 0;
    /// What it is now; none for one that the player has no news of.
    const TradeBaseList* row = nullptr;
};
/// Only in open land. Its key is 0 for a cell without one.
Place At(std::uint32_t cell);

/// Cells of the markets that always stand there.
std::vector<std::uint32_t> Markets();

}  // namespace trade
