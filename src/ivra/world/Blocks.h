#pragma once

#include <bitset>
#include <cstdint>
#include <optional>
#include <vector>

#include "ivra/world/Land.h"

class Cost;
struct DomainBlockList;

/// The player's land: what they own, which slots are open, and what lies in them. It is kept.
namespace blocks {

struct State {
    std::vector<std::int32_t> owned;  // row ids, one of each group: the level that it has
    std::bitset<16> open;             // slots
    std::vector<land::Block> laid;    // in them; elsewhere is the bare meadow
};
State& TheState();

const DomainBlockList* RowOf(std::int32_t pkey);

/// All sixteen slots: what is laid, bare land, and the wild land of slots that are still closed.
std::vector<land::Block> Farm();
/// What lies in the village where the player is, somebody else's too.
std::vector<land::Block> Here();
/// The player's farm is to look so from now on.
void Lay();

/// Null unless the player owns land of that group; else its row.
const DomainBlockList* OwnedOf(std::int32_t group);
/// What its next level costs; none when that isn't for sale.
std::optional<Cost> CostOfNext(const DomainBlockList& row);
/// Owned, or rented and not over.
bool MayLay(std::int32_t pkey);
/// All of it would lie in open slots.
bool Fits(const land::Block& block);
/// How many slots are open that are closed for a newcomer.
std::int64_t Opened();
/// Closed slots beside open ones can be opened.
bool CanOpen(std::int32_t slot);

}  // namespace blocks
