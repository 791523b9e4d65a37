/*
 * Answers questions about quests by joining the rows of the tables with the player's own quests
 * and flags. Nothing is stored here: each call reads both again, so an answer holds only until the
 * next notice. The checks build on each other: the texts use them to choose between what is still
 * to be done and where to go, and the waiting chapter uses the same conditions as the acceptance
 * of a quest, except for the level and the flag.
 */
#include "quests/QuestService.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/CreaturesRows.h"
#include "data/rows/QuestsRows.h"
#include "events/FlyToRequests.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/progress/PlayerQuests.h"

namespace QuestService {
namespace {

std::optional<QuestList> RowOf(std::int32_t quest) {
    return GameDataManager::GetData<QuestList>(quest, Key::Full, false);
}

constexpr std::int32_t goBackTo = 1810236;

// None lets each row pass, whatever its type.
bool IsOf(const QuestList& row, eQuestDataType type) {
    return type == eQuestDataType::None || static_cast<eQuestDataType>(row.Type) == type;
}

}  // namespace

std::string NameOf(std::int32_t npcId) {
    const auto npc = GameDataManager::GetData<BiologyList>(npcId, Key::Full);
    return npc ? StringReader::GetString(npc->BiologyNameId) : "";
}

std::string GetQuestContent(const QuestData& data) {
    constexpr std::int32_t takeReward = 1810280;
    // A quest that the player doesn't have counts as not complete, so it gets the text of its
    // condition.
    if (!CheckQuestComplete(data.PKeyQuest)) return GetQuestConditionContent(data);
    const auto row = RowOf(data.PKeyQuest);
    // ReturnBiology 0 means that there is nobody to go back to; then the text speaks of the reward
    // instead.
    return row && row->ReturnBiology != 0 ? StringReader::GetString(goBackTo, NameOf(row->ReturnBiology))
                                          : StringReader::GetString(takeReward);
}

std::vector<Reward> GetQuestReward(std::int32_t questId) {
    const auto row = RowOf(questId);
    return row ? RewardService::GetRewards(row->Reward, true, false) : std::vector<Reward>();
}

void FlyQuestReward(std::int32_t questId, Vector3 from) {
    RequestFlyObjectByRewards flight;
    flight.Rewards = GetQuestReward(questId);
    std::erase_if(flight.Rewards,  // the player has it in hand
                  [](const Reward& reward) { return reward.RewardType == eRewardType::PlayerTool; });
    flight.FlyObjPositionType = eFlyObjPositionType::UIObj;
    // Must come after the removal, so that each reward left has one starting point: of three
    // rewards with one PlayerTool, two fly from two equal positions.
    flight.FromPositions.assign(flight.Rewards.size(), from);
    ZOREvent::Raise(flight);
}

std::optional<QuestList> GetWaitingChapter() {
    const auto& quests = PlayerData::Of<PlayerQuests>();
    const auto isOfStory = [](const QuestData& quest) {
        const auto row = RowOf(quest.PKeyQuest);
        return row && IsOf(*row, eQuestDataType::Main);
    };
    // A quest of the story counts as long as the player has it, even when it is complete but not
    // handed in. So no next chapter is offered before the report.
    if (std::ranges::any_of(quests.GetAllQuests(), isOfStory)) return std::nullopt;
    // The first row in the table's order wins. The level isn't checked, so that a chapter can be
    // announced before the player may take it.
    return GameDataManager::FirstRow<QuestList>([&](const QuestList& row) {
        return IsOf(row, eQuestDataType::Main) && !quests.isQuestComplete(row.Pkey) &&
               (row.RequestQuestId == 0 || quests.isQuestComplete(row.RequestQuestId));
    });
}

std::string GetWaitingContent(const QuestList& chapter) {
    constexpr std::int32_t fromLevel = 1773008;
    // With LevelMinimun 12 and a player of level 10 the acceptance fails, since 10 < 12, and the
    // text names level 12. Once it succeeds, the text names the villager.
    return CheckAcceptQuest(chapter.Pkey, eQuestDataType::Main)
               ? StringReader::GetString(goBackTo, NameOf(chapter.ReturnBiology))
               : StringReader::GetString(fromLevel, chapter.LevelMinimun);
}

bool CheckAcceptQuest(std::int32_t questId, eQuestDataType eType) {
    const auto& quests = PlayerData::Of<PlayerQuests>();
    if (questId == 0 || quests.HasQuest(questId)) return false;
    const auto row = RowOf(questId);
    if (!row || !IsOf(*row, eType)) return false;
    // A quest whose flag is set can't be taken again, even though it is no longer among the
    // player's quests.
    if (quests.GetSingleQuestFlag(static_cast<std::uint32_t>(row->QuestFlag))) return false;
    const std::int32_t level = OwnLevel();
    // Both limits belong to the range: with 5 to 10, a player of level 5 or 10 passes. Level 0 is
    // refused whatever the limits are.
    if (level == 0 || level > row->LevelMaximun || level < row->LevelMinimun) return false;
    return row->RequestQuestId == 0 || quests.isQuestComplete(row->RequestQuestId);
}

bool CheckQuestComplete(std::int32_t questId) {
    QuestData data;
    // The data is filled by TryGetQuest and is read only when that has found the quest.
    return PlayerData::Of<PlayerQuests>().TryGetQuest(questId, data) && data.IsComplete();
}

bool CheckQuestConditionIsConversation(std::int32_t pKeyQuest) {
    const auto row = RowOf(pKeyQuest);
    return row && row->ConditionType == static_cast<std::int32_t>(Protocol::eQuestCondition::Dialog);
}

bool CheckHasNpcQuestComplete(std::int32_t npcId, std::int32_t& questId, eQuestDataType eType) {
    const auto isIt = [&](const QuestData& quest) {
        const auto row = RowOf(quest.PKeyQuest);
        return row && row->ReturnBiology == npcId && quest.IsComplete() && IsOf(*row, eType);
    };
    const auto& quests = PlayerData::Of<PlayerQuests>().GetAllQuests();
    const auto found = std::ranges::find_if(quests, isIt);
    // The output is written in either case, so a value left over from an earlier call never
    // survives. 0 serves as the sign for none.
    questId = found == quests.end() ? 0 : found->PKeyQuest;
    return questId != 0;
}

// The first quest found for the villager decides, and later ones aren't looked at: a complete one
// followed by an unfinished one gives false.
bool CheckHasNpcQuestOnProgress(std::int32_t npcId) {
    for (const QuestData& quest : PlayerData::Of<PlayerQuests>().GetAllQuests())
        if (const auto row = RowOf(quest.PKeyQuest); row && row->ReturnBiology == npcId)
            return !quest.IsComplete();
    return false;
}

}  // namespace QuestService
