#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "player/cards/MeishiData.h"
#include "player/guild/Guild.h"
#include "protocol/records/social/GuildRecords.h"
#include "session/MessageTable.h"

/// Who wants to join whom: `PlayerData::Of<GuildLists>()`. A list comes in parts, which the closing answer
/// puts in place of the one before; names follow with the players' cards.
class GuildLists {
public:
    using PktVariableHeader = Protocol::PktVariableHeader;
    using GuildSimpleDataPacket = Protocol::Outer::Guild::GuildSimpleDataPacket;
    using Cards = std::vector<Protocol::Outer::Meishi::MeishiGeneric>;

    /// All lists of players are empty, and can be asked for at once.
    void initApplyData();
    /// All lists of guilds are empty.
    void initNoGuildData();

    // For members: players who have asked the guild (`Join`), and whom it wants (`Invite`). Other pages have
    // none. Changes are told by `OnUpdateUIGuildMember`.

    /// Milliseconds for which a list is new enough.
    static constexpr std::uint64_t GET_DATA_TIME_SPACE = 20000;
    /// By the server's clock, the list needn't be asked for before.
    std::uint64_t ResetJoinTime() const { return _players.at(MemberPageType::Join).nextTime; }
    std::uint64_t ResetInviteTime() const { return _players.at(MemberPageType::Invite).nextTime; }

    std::int32_t GetApplyCountByType(MemberPageType page) const;
    /// Null for none.
    const MeishiData* GetGuildApplyByIndex(MemberPageType page, std::int32_t index) const;
    /// 0 for somebody who isn't in the list.
    std::uint32_t GetApplyVillageIdByPlayerID(MemberPageType page, std::uint32_t playerId) const;
    /// Asks for the cards that are missing; false when none is.
    bool GetGuildApplyDetailByUIDs(MemberPageType page) const;

    void AddApplyKeepUIDs(MemberPageType page, const PktVariableHeader& header,
                          const std::vector<std::uint32_t>& players);
    void UpdateApplyMeishiData(MemberPageType page);
    /// The list that was coming is refused.
    void ClearApplyKeepUIDs(MemberPageType page);
    void RemoveApplyData(MemberPageType page, std::uint32_t playerId);
    void SetJoinDetailData(const Cards& cards) { SetDetailData(MemberPageType::Join, cards); }
    void SetInviteDetailData(const Cards& cards) { SetDetailData(MemberPageType::Invite, cards); }

    // For a player without a guild: those found (`Search`), those that want the player (`Invited`), those
    // that the player has asked (`SendJoin`). Changes are told by `OnUpdateGuildCreateScrolls`.

    const std::vector<Guild>& GetGuildList(CreatePage page) const;
    std::int32_t GetGuildListCount(CreatePage page) const {
        return static_cast<std::int32_t>(GetGuildList(page).size());
    }
    /// Whether the player has asked that guild.
    bool CheckSearchGuildInApplyList(std::uint64_t guildId) const;

    void AddKeepData(CreatePage page, const PktVariableHeader& header,
                     const std::vector<GuildSimpleDataPacket>& guilds);
    void UpdateKeepToRealData(CreatePage page);
    /// The list that was coming is refused.
    void ClearKeepData(CreatePage page);
    void UpdatePresidentNames(eMeishiGenericType type, const Cards& cards);
    void RemoveInviteGuild(std::uint64_t guildId);
    void CancelJoinGuild(std::uint64_t guildId);

private:
    struct Players {
        eMeishiGenericType cards;
        std::vector<MeishiData> shown{};
        MessageList<std::uint32_t> coming{};
        std::uint64_t nextTime = 0;
    };
    struct Guilds {
        eMeishiGenericType cards;
        std::vector<Guild> shown{};
        MessageList<GuildSimpleDataPacket> coming{};
    };

    void SetDetailData(MemberPageType page, const Cards& cards);
    void ShowJoinBadge() const;
    void ShowInvitedBadge() const;

    std::map<MemberPageType, Players> _players{
        {MemberPageType::Join, {eMeishiGenericType::GuildJoin}},
        {MemberPageType::Invite, {eMeishiGenericType::GuildInvite}},
    };
    std::map<CreatePage, Guilds> _guilds{
        {CreatePage::Search, {eMeishiGenericType::GuildCreate_Search}},
        {CreatePage::Invited, {eMeishiGenericType::GuildCreate_Invited}},
        {CreatePage::SendJoin, {eMeishiGenericType::GuildCreate_SendJoin}},
    };
};
