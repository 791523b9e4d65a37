#pragma once

#include <cstdint>

// Guilds. Ranks, posts and rights are keys of `GuildRank`, `GuildOfficer` and `GuildAuthority`.

enum class eGuildStyle : std::uint8_t { Casual, Positive, Max };
enum class eGuildJoinRule : std::uint8_t { Free, NeedConfirm, Close, Max };

/// A smaller number is a higher rank.
enum class eGuildRank : std::int32_t {
    None = 0,
    President = 95000001,
    VicePresident,
    Minister,
    Cadre,
    Member
};

/// How somebody became a member.
enum class eGuildEventJoinType : std::uint8_t {
    CreateGuild,
    PlayerAcceptInvite,
    GuildAcceptJoinRequest,
    GuildInviteAfterPlayerJoinRequest,
    PlayerJoinRequestAfterGuildInvite
};

/// Posts in a guild.
enum class OfficerType : std::int32_t { None = 0, Farm = 103000001, Pastoral, Fish, Trade, Forest, Mine };

enum class AuthorityType : std::int32_t {
    GuildSetting = 96000001,
    RankSetting,
    StoreSetting,
    RemoveMember,
    JoinMember
};

/// Whether a rank may do something.
enum class AuthorityStatus : std::int32_t {
    NoAuthoority = -1,  // can't be given
    CanNotUse,
    CanUse
};

/// The place of a rank in a right's list.
enum class AuthorityRankIndex : std::int32_t { VicePresident, Minister, Cadre, Member };

// Pages of the windows, and so the lists that they show

/// For a player without a guild.
enum class CreatePage : std::int32_t {
    Search,
    Create,
    Invited,   // guilds that want the player
    SendJoin,  // guilds that the player has asked
    All
};
/// For a guild's members.
enum class MemberPageType : std::int32_t {
    Member,
    Join,    // players who have asked the guild
    Invite,  // players whom the guild wants
    All
};
