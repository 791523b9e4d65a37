#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/resources/Reward.h"
#include "protocol/enums/quests/QuestDataType.h"
#include "protocol/records/QuestRecords.h"

struct QuestList;

/// What windows and villagers ask about quests. Quests go by full keys of `QuestList`, villagers by those of
/// `BiologyList`; the type `None` means any.
namespace QuestService {

using Protocol::Data::QuestData;

// Texts

/// What is to be done, and how far it is.
std::string GetQuestConditionContent(const QuestData& data);
std::string GetCurrencyConditionString(const QuestList& row);
std::string GetCollectConditionString(const QuestList& row);
/// The same while the quest is under way; then to whom the player goes back.
std::string GetQuestContent(const QuestData& data);
/// Empty for somebody whom the tables don't know.
std::string NameOf(std::int32_t npcId);

// Answers

std::vector<Reward> GetQuestReward(std::int32_t questId);
/// Lets it fly from there to where the player's things are counted.
void FlyQuestReward(std::int32_t questId, Vector3 from);
/// The story goes on with it, but not before its level, or until somebody has told of it; none while the
/// player has something to do for the story.
std::optional<QuestList> GetWaitingChapter();
/// What it waits for.
std::string GetWaitingContent(const QuestList& chapter);
/// Whether the player can take it on now.
bool CheckAcceptQuest(std::int32_t questId, eQuestDataType eType);
/// The player has it, and all is done.
bool CheckQuestComplete(std::int32_t questId);
bool CheckQuestConditionIsConversation(std::int32_t pKeyQuest);

/// Whether a quest of that type can be handed in to that villager, and which; 0 for none.
bool CheckHasNpcQuestComplete(std::int32_t npcId, std::int32_t& questId, eQuestDataType eType);
/// Whether the first quest for that villager isn't done yet.
bool CheckHasNpcQuestOnProgress(std::int32_t npcId);

}  // namespace QuestService
