#pragma once

#include "ivra/guild/Guilds.h"

namespace guilds {

// Into a guild's data, or why not

eErrorId Put(const Protocol::Outer::Guild::GuildEmblemPacket& emblem, GuildMainData& guild);
eErrorId Put(const Protocol::Outer::Guild::GuildSettingPacket& setting, GuildMainData& guild);

/// Somebody has asked the player's guild.
bool HasApplicants();

}  // namespace guilds
