#pragma once

#include <cstdint>
#include <vector>

#include "data/rows/ItemsRows.h"
#include "protocol/ErrorId.h"
#include "protocol/records/InGameShopRecords.h"

/// What the top-up store offers this player now: rows of `IngameshopList`.
namespace offers {

using Protocol::eErrorId;

/// With how often each can be bought, or whether it can be taken.
std::vector<Protocol::Outer::InGameShop::InGameShopGoods> Now();

eErrorId WhyNotBuy(const IngameshopList& offer);
/// What was paid has room with the player.
bool HaveRoom(const IngameshopList& offer);
/// Gives what was paid, and counts it. The client is told of all that it brings.
void Deliver(const IngameshopList& offer);

/// Gives something that costs nothing, or says why not.
eErrorId Take(const IngameshopList& offer);

/// The packs of a page are on offer from now on, for a while. False when they were not long ago.
bool Begin(const TriggerboxList& trigger);

/// Diamonds bought in this month, and its end in server milliseconds.
std::uint32_t BoughtInMonth();
std::uint64_t EndOfMonth();
bool HasTakenFirstPresent();

}  // namespace offers
