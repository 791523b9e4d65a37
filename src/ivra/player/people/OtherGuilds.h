#pragma once

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

#include "data/LangList.h"

/// The guilds of the invented players: five kinds in each language. They fill up with people of their
/// language, in the order of the numbers.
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

}  // namespace guilds
