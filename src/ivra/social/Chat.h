#pragma once

#include <cstdint>
#include <string>

#include "data/LangList.h"

namespace chat {

struct Line;

/// When one of the invented players says something to those in the village. Blocked ones say nothing.
enum class Occasion { ComesBy, HasGuest, Leaves };
void TalkInVillage(std::uint32_t player, Occasion occasion);

/// In the channel of the player's guild: what somebody says, as messages hold it, and what the system tells
/// of a member, whose name stands for {}.
void TellGuild(std::uint32_t player, std::string content);
void TellGuild(const Line& news, const std::string& name);
/// The client knows all requests for things, of which the guild's channel speaks.
void GuildIsKnown();
/// The player is in another guild, or in none.
void ForgetGuild();

/// In which the player plays.
LangList PlayersLanguage();

}  // namespace chat
