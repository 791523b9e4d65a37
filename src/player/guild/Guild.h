#pragma once

#include <cstdint>
#include <string>

#include "protocol/enums/GuildEnums.h"

namespace Protocol::Outer::Guild {
struct GuildMainData;
struct GuildSettingPacket;
struct GuildSimpleDataPacket;
}  // namespace Protocol::Outer::Guild

/// A guild: the player's own, or one in a list, of which less is known.
class Guild {
public:
    // An emblem that anybody may have: full keys of `GuildEmblem`
    static constexpr std::int32_t DEFAULT_EMBLEMBACK_PKEY = 97010001, DEFAULT_EMBLEMFRONT_PKEY = 97020001;

    void UpdateGuild(const Protocol::Outer::Guild::GuildMainData& data);
    void UpdateGuildBySimplePacket(const Protocol::Outer::Guild::GuildSimpleDataPacket& data);
    void SaveGuildSetting(const Protocol::Outer::Guild::GuildSettingPacket& setting);
    void SaveGuildEmblem(std::int32_t back, std::int32_t front) {
        EmblemBack = back;
        EmblemFront = front;
    }
    void SetGuildID(std::uint64_t id) { GuildID = id; }
    void SetGuildName(std::string name) { GuildName = std::move(name); }
    void SetGuildLevel(std::int32_t level) { GuildLevel = level; }
    void SetGuildMoney(std::uint32_t money) { GuildMoney = money; }
    void UpdateGuildPresidentName(std::string name) { PresidentName = std::move(name); }

    /// The code by which players find it; empty for no guild.
    std::string GetGuildString() const;

    std::uint64_t GuildID = 0;  // 0: no guild
    std::string GuildName;
    std::int32_t GuildLevel = 1;
    std::uint32_t GuildExp = 0;
    std::int32_t MemberCount = 0;
    std::int32_t EmblemBack = DEFAULT_EMBLEMBACK_PKEY;
    std::int32_t EmblemFront = DEFAULT_EMBLEMFRONT_PKEY;
    std::string Announcement;
    eGuildStyle Style = eGuildStyle::Casual;
    eGuildJoinRule JoinRule = eGuildJoinRule::Free;
    std::int32_t JoinLevel = 0;  // 0: any
    std::int32_t Language = 0;   // full key of `LanguageSetting`
    std::uint32_t PresidentId = 0;
    std::string PresidentName;  // of guilds in lists, once the card has come
    std::uint32_t GuildMoney = 0;
};
