#pragma once

#include <array>
#include <bitset>
#include <cstdint>
#include <optional>
#include <span>

#include "protocol/records/BuildingRecords.h"
#include "protocol/records/Footprint.h"

/// Land blocks: which lies where.
namespace land {

struct Block {
    std::int32_t index = 0;     // slot of its corner, 0 to 15
    std::int32_t pkey = 0;      // row id in `DomainBlockList`
    std::int32_t rotation = 0;  // quarter turns
};

/// Bare land. Nothing is built on it, for it may lie in a village many times; all other groups lie there
/// once.
inline constexpr std::int32_t meadow = 100;

/// Those of a farm, as every player begins.
inline constexpr std::array blocks{
    Block{0, 2, 1},    Block{1, 100, 0},  Block{2, 100, 1},  Block{3, 100, 0},  // in the south
    Block{4, 4, 0},    Block{5, 100, 2},  Block{6, 1, 0},  // the field covers 6, 7, 10 and 11
    Block{8, 100, 0},  Block{9, 3, 0},                     // the hamlet
    Block{12, 100, 3}, Block{13, 100, 2}, Block{14, 100, 0}, Block{15, 5, 0},  // in the north
};

/// The slots that it covers; none when it isn't in the tables.
std::bitset<16> SlotsOf(const Block& block);

/// From a place on the land block of that group to the same on the domain's grid. The place stays as it is
/// when there is no such land block.
void ToGlobal(std::span<const Block> blocks, std::int32_t group, GridTransform& place, std::int32_t width,
              std::int32_t height);

/// The way back. None unless all of it lies on one land block that can be built on.
std::optional<sDomainPosition> ToLocal(std::span<const Block> blocks, const Footprint& cells);

}  // namespace land
