#pragma once

#include <cstdint>
#include <string>

/// Address of a profile picture, by its row of `ProfileList` or full key; empty without such a row.
std::string ProfileIconOf(std::int32_t profileKey);
/// The same, but the usual traveller for a player who has chosen none.
std::string AddressOfProfile(std::int32_t profileKey);
/// Address of a part of a guild's emblem, by its row of `GuildEmblem` or full key; empty without such a row.
std::string EmblemIconOf(std::int32_t emblemKey);
