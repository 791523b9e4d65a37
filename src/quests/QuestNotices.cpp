// The server's notices of quests, their flags and the boxes of the day.

#include "player/PlayerData.h"
#include "player/progress/PlayerQuests.h"
#include "protocol/PacketIds.h"
#include "protocol/records/RefreshRecords.h"
#include "session/MessageTable.h"
#include "ui/TutorialManager2.h"

namespace {

using namespace Protocol::Outer::Refresh;

// The flag is stored before the tutorial's mark is set, so whoever sees the mark finds the new
// flag. The mark is set for each such notice, even one that clears a flag.
void Response_N_RefreshQuestFlag(const RefreshUnlockFlag& flag) {
    PlayerData::Of<PlayerQuests>().SetSingleQuestFlag(flag.Id, flag.value);
    TutorialManager2::IsFinishQuest = true;
}

void Response_N_RefreshQuestProgress(Protocol::eQuestUpdate type, const Protocol::Data::QuestData& quest) {
    PlayerData::Of<PlayerQuests>().UpdateQuest(type, quest);
}

// Changes a single box by its number, while the answer at game entry hands over all of them in one
// word.
void Response_N_RefreshDailyReward(std::uint16_t flagId, Bool8 value) {
    PlayerData::Of<PlayerQuests>().SetSingleDailyQuestAvtiveRewardFlag(flagId, value);
}

const RegProtocol handlers[] = {
    {ePacketId::N_RefreshQuestFlag, &Response_N_RefreshQuestFlag},
    {ePacketId::N_RefreshQuestProgress, &Response_N_RefreshQuestProgress},
    {ePacketId::N_RefreshDailyReward, &Response_N_RefreshDailyReward},
};

}  // namespace
