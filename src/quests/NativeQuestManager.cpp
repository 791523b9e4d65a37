/*
 * Gathers quests and quest flags part by part as the game library calls in, then passes each full
 * list to `PlayerQuests`. The library reaches the four methods by the names in the table, so these
 * must match its own.
 */
#include "quests/NativeQuestManager.h"

#include "engine/core/Log.h"
#include "native/Read.h"
#include "player/PlayerData.h"
#include "player/progress/PlayerQuests.h"

COMPONENT(NativeQuestManager);

REACHED_BY_LIBRARY(NativeQuestManager) {
    table.Function("GetQuestFlags", &NativeQuestManager::GetQuestFlags);
    table.Function("GetQuestProgressDatas", &NativeQuestManager::GetQuestProgressDatas);
    table.Function("SetQuestFlagsToPlayerData", &NativeQuestManager::SetQuestFlagsToPlayerData);
    table.Function("SetQuestDatasToPlayerData", &NativeQuestManager::SetQuestDatasToPlayerData);
}

void NativeQuestManager::GetQuestFlags(const QuestFlagsFromC& part) {
    Log::Info("GetQuestFlags");
    m_questFlags.Add({}, ListOf<std::uint64_t>(part.Flags));
}

void NativeQuestManager::GetQuestProgressDatas(const QuestDatasFromC& part) {
    m_questDatas.Add({}, ListOf<Protocol::Data::QuestData>(part.Datas));
}

void NativeQuestManager::SetQuestFlagsToPlayerData() {
    // The words alone can't give the number of flags: 130 flags fill three words, which have room
    // for 192.
    const std::uint64_t count = GetQuestFlagListSize::Ask(this);
    PlayerData::Of<PlayerQuests>().SetQuestFlags(m_questFlags.Take(), count);
}

void NativeQuestManager::SetQuestDatasToPlayerData() {
    PlayerData::Of<PlayerQuests>().SetQuestDatas(m_questDatas.Take());
}
