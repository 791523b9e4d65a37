#pragma once

#include <cstdint>

#include "protocol/ErrorId.h"
#include "protocol/records/PlayerRecords.h"

/// What the player has to wear: rows of `AvatarList`, by any key.
namespace wardrobe {

/// Why the player may not wear it as that part of the looks, if so. `sex` is that of the looks.
Protocol::eErrorId WhyNotWear(std::int32_t cloth, std::size_t part, std::uint32_t sex);
/// For good, not only lent.
bool Owns(std::int32_t cloth);
/// Whether all of it is given to those who begin.
bool IsForNewcomers(const Protocol::Data::PlayerLooks& looks);

}  // namespace wardrobe
