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

    bool operator==(const Block&) const = default;
};

/// Bare land: a group, and its row. Nothing is built on it, for it may lie in a village many times; all other
/// groups lie there once.
inline constexpr std::int32_t meadow = 100;
/// Rows for the wild land of the sixteen slots that are still closed. They are bare, too.
inline constexpr std::int32_t firstWild = 84;
constexpr bool IsWild(std::int32_t pkey) {
    return pkey % 1'000'000 >= firstWild && pkey % 1'000'000 < firstWild + 16;
}

/// What lies on the player's farm at first: field, orchard, hamlet, pond and grove.
inline constexpr std::int32_t orchard = 2;
inline constexpr std::array first{
    Block{0, orchard, 1}, Block{4, 4, 0},  Block{6, 1, 0},  // the field covers 6, 7, 10 and 11
    Block{9, 3, 0},       Block{15, 5, 0},
};

/// The slots that it covers; none when it isn't in the tables.
std::bitset<16> SlotsOf(const Block& block);

/// From a place on the land block of that group to the same on the domain's grid. The place stays as it is
/// when there is no such land block.
void ToGlobal(std::span<const Block> blocks, std::int32_t group, GridTransform& place, std::int32_t width,
              std::int32_t height);

/// The cells of something of that size at a place on its land.
Footprint ToGlobal(std::span<const Block> blocks, const sDomainPosition& place, Footprint size = {});

/// The way back. None unless all of it lies on one land block that can be built on.
std::optional<sDomainPosition> ToLocal(std::span<const Block> blocks, const Footprint& cells);

/// Tells the client of all land that has changed. Each update does; before an answer that counts on it, say
/// so.
void TellChanges();

}  // namespace land
