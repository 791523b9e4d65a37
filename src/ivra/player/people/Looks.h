#pragma once

#include <cstdint>

#include "protocol/records/PlayerRecords.h"

/// How people look.
namespace looks {

/// As a row of `AvatarPresetCharacter` says, without its name; none for a row that there isn't.
Protocol::Data::PlayerLooks OfPreset(std::int32_t character);
/// The picture of such a character, a row of `ProfileList`.
constexpr std::int32_t PortraitOfPreset(std::int32_t character) {
    constexpr std::int32_t firstPortrait = 11;
    return firstPortrait + character - 1;
}
/// The one that is most like somebody who has just been made.
std::int32_t PortraitOf(const Protocol::Data::PlayerLooks& looks);
/// Anybody's but the player's.
Protocol::Data::PlayerLooks Of(std::uint32_t player);
/// Whoever was kept before faces had a shape gets the one that all had.
void GiveShape(Protocol::Data::Avatar& avatar);

}  // namespace looks
