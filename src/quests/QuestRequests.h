#pragma once

#include "protocol/records/QuestRecords.h"

// What the client asks of the server for quests, by full keys of `QuestList`. What changes comes as notices.
namespace ZORProtocol {

// Single questions of those that are asked at game entry
void Request_Q_Quest();
void Request_Q_QuestProgress();
void Request_Info_Q_DailyReward();

void Request_Q_QuestStart(std::int32_t pKeyQuest);
void Request_Q_QuestReport(std::int32_t pKeyQuest);
/// The server hasn't answered that yet.
bool IsReporting(std::int32_t pKeyQuest);
void Request_Q_QuestAbort(std::int32_t pKeyQuest);
/// The client has seen that it is so. There is no answer.
void Request_Q_UpdateQuestProgress(const Protocol::Data::QuestConditionData& data);

/// Takes a box of the day, from 0.
void Request_Q_DailyReward(std::uint16_t flagId);

}  // namespace ZORProtocol
