#pragma once

#include <cstdint>
#include <span>

#include "protocol/records/PlayerRecords.h"

/// The player's backpack and warehouse. Each change is told and kept. Any key of an item will do.
namespace items {

std::int32_t Count(std::int32_t key);

/// Whether all of these fit beside what is there.
bool HaveRoom(std::span<const ItemData> more);
/// False, and nothing changes, for an unknown item and when there is no room.
bool Add(std::int32_t key, std::int32_t count);
void Add(std::span<const ItemData> things);
/// False, and nothing changes, when there aren't so many.
bool Take(std::int32_t key, std::int32_t count);

/// So many more places.
void Widen(Protocol::eItemType storage, std::int32_t places);

}  // namespace items
