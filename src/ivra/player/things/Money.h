#pragma once

#include <cstdint>

#include "protocol/enums/PlayerEnums.h"

/// The player's nine currencies. Each change is told and kept.
namespace money {

std::uint32_t Has(Protocol::eCurrencyType type);
/// False, and nothing changes, when there isn't enough.
bool Pay(Protocol::eCurrencyType type, std::int64_t amount);
/// Whether the player may hold so much more.
bool HaveRoom(Protocol::eCurrencyType type, std::int64_t amount);
/// Up to what a player may hold.
void Add(Protocol::eCurrencyType type, std::int64_t amount);

}  // namespace money
