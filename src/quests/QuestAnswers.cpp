// What the server answers to questions about quests.

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/QuestsRows.h"
#include "engine/core/Log.h"
#include "events/QuestEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/progress/PlayerQuests.h"
#include "protocol/PacketIds.h"
#include "quests/NativeQuestManager.h"
#include "session/SysPluginNet.h"
#include "ui/dialog/UIPromptMessage.h"

namespace {

using namespace Protocol::Outer;
using Protocol::eErrorId;

// At game entry: the game library has handed over the lists

void Response_A_Quest(eErrorId result) {
    // CheckSuccess comes before the search for the manager, so each answer passes through it even
    // while there is no NativeQuestManager.
    const bool isSuccess = SysPluginNet::CheckSuccess(result);
    NativeQuestManager* lists = NativeQuestManager::_instance();
    if (!lists) return;
    // A refusal isn't just ignored: the manager is told to forget the flags that it holds for this
    // answer, and nothing goes to the player's data.
    isSuccess ? lists->SetQuestFlagsToPlayerData() : lists->ForgetQuestFlags();
}

// Works as the answer on flags does, but for the quests' progress. The two succeed or fail apart
// from each other.
void Response_A_QuestProgress(eErrorId result) {
    const bool isSuccess = SysPluginNet::CheckSuccess(result);
    NativeQuestManager* lists = NativeQuestManager::_instance();
    if (!lists) return;
    isSuccess ? lists->SetQuestDatasToPlayerData() : lists->ForgetQuestDatas();
}

// The boxes come as a single word of bits, which is handed on as a list of one. After a failure
// the stored flags stay as they are.
void Response_Info_A_DailyReward(eErrorId result, std::uint64_t boxes) {
    if (SysPluginNet::CheckSuccess(result))
        PlayerData::Of<PlayerQuests>().SetDailyQuestAvtiveRewardFlags({boxes});
}

// What the player did. The quests themselves change with notices.

/// `QuestList.Message`: whether the player is told when a quest begins, and when it is done.
enum Told { AtStart = 1, AtEnd = 2, Always = 3 };

/// None when the tables don't know it.
std::optional<QuestList> TellOf(std::int32_t quest, Told when, std::int32_t text) {
    const auto row = GameDataManager::GetData<QuestList>(quest, Key::Full, false);
    if (!row) {
        Log::Error("No quest data");
        return row;
    }
    // A row with Message 3 speaks at both moments. One with 2 is silent at AtStart, since 2 is
    // neither 1 nor 3, and speaks at AtEnd; one with 0 never speaks.
    if (row->Message == when || row->Message == Always)
        UIPromptMessage::CenterMsg(StringReader::GetString(text, StringReader::GetString(row->NameId)));
    // The row comes back even when nothing was shown, so the caller can tell a silent quest from
    // an unknown one.
    return row;
}

void Response_A_QuestStart(eErrorId result, std::int32_t quest) {
    constexpr std::int32_t isNew = 810231;
    if (SysPluginNet::CheckSuccess(result)) {
        TellOf(quest, AtStart, isNew);
        return;
    }
    // Only a refused start asks for a refresh; after a success the notices bring the change.
    ZOREvent::Raise(RequestQuestRefresh{});
}

void Response_A_QuestReport(eErrorId result, std::int32_t quest) {
    constexpr std::int32_t isDone = 810232;
    // A failure is raised too, with 0 in place of the quest, so listeners must check the number
    // before they take a quest as done.
    if (!SysPluginNet::CheckSuccess(result)) return ZOREvent::Raise(OnQuestCompleted{0});
    if (TellOf(quest, AtEnd, isDone)) ZOREvent::Raise(OnQuestCompleted{quest});
}

void Response_A_QuestAbort(eErrorId result, std::int32_t quest) {
    constexpr std::int32_t givenUp = 1810239;
    if (!SysPluginNet::CheckSuccess(result)) return;
    Log::Info("Responce_A_QuestAbort = {}", quest);
    UIPromptMessage::CenterMsg(givenUp);
}

void Response_A_DailyReward(const DailyReward::A_DailyReward& answer) {
    if (!SysPluginNet::CheckSuccess(answer.ErrorId)) return;
    Log::Info("Response_A_DailyReward");
    ZOREvent::Raise(OnQuestDailyRewardReceived{answer.FlagId});
}

// Two of the packets are named A_DailyReward. The one of Information brings the state of the
// boxes, the one of DailyReward answers the taking of a single box.
const RegProtocol handlers[] = {
    {Information::ePacketId::A_Quest, &Response_A_Quest},
    {Information::ePacketId::A_QuestProgress, &Response_A_QuestProgress},
    {Information::ePacketId::A_DailyReward, &Response_Info_A_DailyReward},
    {Quest::ePacketId::A_Start, &Response_A_QuestStart},
    {Quest::ePacketId::A_Report, &Response_A_QuestReport},
    {Quest::ePacketId::A_Abort, &Response_A_QuestAbort},
    {DailyReward::ePacketId::A_DailyReward, &Response_A_DailyReward},
};

}  // namespace
