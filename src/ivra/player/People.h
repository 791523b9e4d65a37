#pragma once

#include <cstdint>
#include <string_view>

#include "protocol/records/MeishiRecords.h"

/// Those who play the same game: invented, but for the player.
namespace people {

/// Some who write in the chat, and are never seen. Their ids follow each other.
inline constexpr std::uint32_t firstWriter = 900101;

/// An empty one for a player whom nobody knows.
Protocol::Outer::Meishi::MeishiGeneric CardOf(std::uint32_t player);
bool IsFriend(std::uint32_t player);
/// Nobody else is called so, in large letters or small.
bool IsNameFree(std::string_view name);

}  // namespace people
