#pragma once

#include <span>
#include <vector>

#include "protocol/records/OrderRecords.h"

struct ItemData;

/// What villagers ask for, whoever's board it hangs on.
namespace orders {

/// One that suits the player's level, and isn't among those that hang already. Its key is 0 when there is
/// none. A beginner gets the first of the table, which ask for what everybody has.
Protocol::Data::Order Draw(std::span<const std::int32_t> hanging, bool isBeginner = false);

/// All things that orders ask a player of that level for, each once, and how many.
std::vector<ItemData> AskedAt(std::int32_t level);

/// The things that it asks for, each once.
std::vector<ItemData> WantsOf(const Protocol::Data::OrderConditions& conditions);

/// With how many of the player's own orders nobody has helped yet, though they were asked.
std::uint32_t OwnOpenForHelp();

/// When the next day begins, by the server's clock.
std::uint64_t NextDay();

}  // namespace orders
