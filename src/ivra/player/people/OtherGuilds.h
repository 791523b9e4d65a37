#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "data/LangList.h"

/// The guilds of the invented players as they begin: five kinds in each language. They fill up with people of
/// their language, in the order of the numbers. What has become of them since is told by `ivra/guild/`.
namespace guilds {

enum class Takes : std::uint8_t { Everybody, ByRequest, Nobody };

struct Guild {
    std::string_view code;  // its number to the base of 36, as players see it
    std::string_view name;
    LangList language;
    Takes takes;
    std::uint32_t fromLevel, level;
    std::size_t memberCount;
    std::int32_t back, front;  // of the emblem, from 1 on
    std::string_view words;    // to whoever looks at it
    std::vector<std::uint32_t> members{};

    std::uint64_t Id() const;
    /// Full keys in `GuildEmblem`; 0 while the table has none.
    std::int32_t EmblemBack() const;
    std::int32_t EmblemFront() const;
};

std::span<const Guild> All();
const Guild* Find(std::uint64_t id);
/// Null for somebody without a guild.
const Guild* Of(std::uint32_t player);

/// What others see of the guild that somebody is in by now, the player too. The room of the guilds answers.
struct Sign {
    std::uint64_t id = 0;  // 0: in none
    std::string name;
    std::int32_t emblemBack = 0, emblemFront = 0;  // full keys of `GuildEmblem`
};
Sign SignOf(std::uint32_t player);

}  // namespace guilds
