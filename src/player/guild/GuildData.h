#pragma once

#include <cstdint>
#include <map>
#include <span>
#include <string>
#include <vector>

#include "player/guild/Guild.h"

namespace Protocol::Outer::Guild {
struct GuildMemberData;
}
namespace Protocol::Outer::Meishi {
struct MeishiGeneric;
}

/// A member of the player's guild. The name card brings the second half.
class GuildMember {
public:
    using MeishiGeneric = Protocol::Outer::Meishi::MeishiGeneric;

    GuildMember(std::uint32_t playerId, eGuildRank rank, std::int32_t week = 0, std::int32_t total = 0)
        : Rank(rank), PlayerId(playerId), Contribtion(week), TotalContribtion(total) {}

    void LoginSetSelfData(std::uint32_t playerId, eGuildRank rank) {
        PlayerId = playerId;
        Rank = rank;
    }
    void UpdateBaseData(eGuildRank rank, std::int32_t week, std::int32_t total);
    void UpdateRank(eGuildRank rank) { Rank = rank; }
    void UpdateOfficerType(::OfficerType type) { OfficerType = type; }
    void UpdateDetailData(const MeishiGeneric& card);

    eGuildRank Rank;
    std::uint32_t PlayerId;
    std::int32_t Contribtion;  // this week's
    std::int32_t TotalContribtion;
    ::OfficerType OfficerType{};

    std::uint32_t PlayerLevel = 1;
    std::string RoleName;
    std::string PKeyProfile;       // the picture's address
    std::uint64_t LastOnline = 0;  // server time in milliseconds; 0 while online
    std::uint32_t VillageId = 0;
    std::uint32_t VipLevel = 0;
    bool DetailFlag = false;  // the card has come
};

/// The player's guild, its members, and what they may do: `PlayerData::Of<GuildData>()`. Beside it lie
/// `GuildLists`, `GuildBonuses`, `GuildDailyQuest` and `GuildHelp`. Events: `GuildEvents.h`.
class GuildData {
public:
    /// Seconds between two looks at a countdown in the guild's windows.
    static constexpr float UPDATE_COUNT_TIME = 0.5f;
    // The first of the texts for styles, and for who may join
    static constexpr std::int32_t FIRST_STYLE_LANGUAGE_ID = 1810819, FIRST_JOIN_LANGUAGE_ID = 1810822;

    Guild PlayerGuild;

    /// All that is known of guilds: there is none. Only when the player may ask for help again outlives it.
    static void ResetGuildData();
    /// The server tells at first only which guild it is: its name and emblem come with the player's own card.
    static void AskForSign();
    /// No badge stays lit without anything behind it: invitations in a guild; applicants without a guild, or
    /// without the right to answer them.
    void CheckBadges() const;

    // Members: those online first, then by rank

    /// There are none, and nobody holds a post.
    void initMemberData();

    /// The player is the only one who is known so far.
    void LoginSelfToMemberData(std::uint32_t playerId, eGuildRank rank);
    /// Asks for all members, with a list that begins anew: `OnFinishBaseGuildMember`.
    void GetMemberDataFromServer();
    void SetMemberBaseDatas(std::span<const Protocol::Outer::Guild::GuildMemberData> members);
    /// Asks for the cards that are missing, after which comes `OnUpdateUIGuildMember`; false when none is.
    bool GetGuildMemberDetailByUIDs() const;
    void SetMemberDetailDatas(const std::vector<GuildMember::MeishiGeneric>& cards);
    bool CheckGuildMemberReadyGet() const;

    const std::vector<GuildMember>& GetAllMemeber() const { return _memberList; }
    std::int32_t GetMemeberCount() const { return static_cast<std::int32_t>(_memberList.size()); }
    /// Null for none.
    const GuildMember* GetGuildMemberByIndex(std::int32_t index) const;
    const GuildMember* GetGuildMemberByPID(std::uint32_t playerId) const;
    /// `Member` for somebody who isn't in the list.
    eGuildRank GetGuildRank(std::uint32_t playerId) const;
    /// 0 for somebody who isn't in the list.
    std::uint32_t GetGuildVillageId(std::uint32_t playerId) const;

    void RemoveMember(std::uint32_t playerId);
    void UpdateMemeberRank(std::uint32_t playerId, eGuildRank rank);

    // Posts

    void UpdateMemberOfficer(std::uint32_t playerId, OfficerType type);
    /// Whoever holds a post doesn't any longer.
    void ResetOfficer(std::uint32_t playerId);
    /// Who holds which; 0 for nobody.
    const std::map<OfficerType, std::uint32_t>& GetAllOfficer() const { return _officers; }
    std::uint32_t GetOfficerMemberID(OfficerType type) const;

    // Ranks and rights, as the tables have them

    /// Empty for a rank that there isn't.
    static std::string GetRankName(eGuildRank rank);
    static AuthorityStatus GetAuthority(AuthorityType authority, eGuildRank rank);
    /// False for somebody who isn't in the list.
    bool GetAuthorityFlagByPID(AuthorityType authority, std::uint32_t playerId) const;
    /// For each right: that of the vice president, minister, cadre, member.
    static std::map<AuthorityType, std::vector<AuthorityStatus>> GetAllAuthority();

private:
    void TakeSign(const GuildMember::MeishiGeneric& ownCard);
    GuildMember* Find(std::uint32_t playerId);
    void sortGuildMembers();

    std::vector<GuildMember> _memberList;
    std::map<OfficerType, std::uint32_t> _officers{
        {OfficerType::Farm, 0},  {OfficerType::Pastoral, 0}, {OfficerType::Fish, 0},
        {OfficerType::Trade, 0}, {OfficerType::Forest, 0},   {OfficerType::Mine, 0},
    };
};
