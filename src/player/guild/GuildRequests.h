#pragma once

#include <cstdint>
#include <string_view>

namespace Protocol::Outer::Guild {
struct GuildEmblemPacket;
struct GuildSettingPacket;
struct Q_CreateGuild;
}  // namespace Protocol::Outer::Guild

// Guilds and their members. What the server says is in `GuildData` and `GuildLists` before anybody hears of
// it (`GuildEvents.h`).
namespace ZORProtocol {

/// All about the player's guild; the answer opens its window. `Request_Q_Guild` asks only what is told at
/// each game entry.
void Request_Q_GetMainData();
void Request_Q_Guild();

// Finding a guild: `OnUpdateGuildCreateScrolls`

void Request_Q_NameSearch(std::string_view searchName);
void Request_Q_IdSearch(std::uint64_t guildNumID);
/// By language: a full key of `LanguageSetting`.
void Request_Q_RecommendSearch(std::int32_t languagePKey);

// Becoming a member: `OnJoinGuild`, unless the guild has to decide

/// The screen is locked until the answer: `OnSuccessCreateGuild`, or `OnResetGuildName` for a name that isn't
/// allowed.
void Request_Q_CreateGuild(const Protocol::Outer::Guild::Q_CreateGuild& packetData);
void Request_Q_JoinRequest(std::uint64_t targetGuildID);
void Request_Q_CancelJoinRequest(std::uint64_t targetGuildID);
void Request_Q_PlayerAnswerInvite(std::uint64_t guildID, bool isAccept);
/// The guilds that the player has asked, and those that want the player.
void Request_Q_GetPlayerJoinList();
void Request_Q_GetPlayerInviteList();

// Members: `OnUpdateUIGuildMember`

void Request_Q_GetMemberList();
void Request_Q_InvitePlayer(std::uint32_t targetPlayerID);
void Request_Q_CancelInvitePlayer(std::uint32_t targetID);
void Request_Q_GuildAnswerJoin(std::uint32_t targetID, bool isAccept);
/// The players who have asked the guild, and those whom it wants.
void Request_Q_GetGuildJoinList();
void Request_Q_GetGuildInviteList();
void Request_Q_ChangePresident(std::uint32_t targetID);
void Request_Q_KickMember(std::uint32_t targetID);
/// A full key of `GuildRank`.
void Request_Q_SetRank(std::uint32_t targetID, std::int32_t guildRankPKey);

// The guild itself

/// Each locks the screen until the answer. Then the player's guild has what was sent.
void Request_Q_ChangeSetting(const Protocol::Outer::Guild::GuildSettingPacket& packetData);
void Request_Q_ChangeEmblem(const Protocol::Outer::Guild::GuildEmblemPacket& packetData);
void Request_Q_MemberLeave();
void Request_Q_DisbandGuild();

}  // namespace ZORProtocol
