#pragma once

#include <cstdint>

namespace Protocol::Outer::Guild {
struct GuildHelpData;
struct GuildHelpDonateData;
}  // namespace Protocol::Outer::Guild

// What members share: bonus boxes, the mile treasure, the day's quest, help. What the server says is in
// `GuildBonuses`, `GuildDailyQuest` and `GuildHelp` before anybody hears of it. The guild's shop is in
// `buying/BuyRequests.h`.
namespace ZORProtocol {

// Bonus boxes and the mile treasure

/// The screen is locked until the answer: `OnSetBonusUIInfo`.
void Request_Q_BonusList(std::int32_t guildBonusVer);
/// Takes the next box: `OnGetBonusResult`, or `OnRefuseBonus`.
void Request_Q_GetBonus();
/// Its answer is awaited, and may still come.
bool IsGettingBonus();
void Request_Q_MileList();
void Request_Q_GetMile();

// The day's quest

void Request_Q_ResetQuestCheck();
void Request_Q_GetQuest();
void Request_Q_GetQuestReward();

// Help

void Request_Q_GetAllHelpData();
/// Asks the others for things. Nothing goes out while the player has to wait.
void Request_Q_CreateHelp(std::int32_t pItemKey);
void Request_Q_DonateHelp(std::uint32_t helpId);
/// Takes what the others have given.
void Request_Q_TakeHelpItem(std::uint32_t helpId);

// Lines in the log

void PrintGuildHelpData(const Protocol::Outer::Guild::GuildHelpData& data);
void PrintGuildHelpDonateData(const Protocol::Outer::Guild::GuildHelpDonateData& data);

}  // namespace ZORProtocol
