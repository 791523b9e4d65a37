#include "quests/QuestRequests.h"

#include <utility>

#include "engine/core/Log.h"
#include "engine/core/time/Timers.h"
#include "events/QuestEvents.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "protocol/PacketIds.h"
#include "session/ZORProtocol.h"

using namespace Protocol::Outer;

void ZORProtocol::Request_Q_Quest() {
    Send(Information::ePacketId::Q_Quest);
}
void ZORProtocol::Request_Q_QuestProgress() {
    Send(Information::ePacketId::Q_QuestProgress);
}
void ZORProtocol::Request_Info_Q_DailyReward() {
    Send(Information::ePacketId::Q_DailyReward);
}

void ZORProtocol::Request_Q_QuestStart(std::int32_t pKeyQuest) {
    Send(Quest::ePacketId::Q_Start, pKeyQuest);
}

/// The last report, until it is answered: on a slow line the player taps again, and that would be refused.
static std::int32_t reported = 0;
static DelayedCall waitsForAnswer;
template <class Event>
static void EndReport(const Event&) {
    waitsForAnswer.Cancel();
}
static const RegEvent listeners[] = {&EndReport<OnQuestCompleted>, &EndReport<OnConnectionLost>};

void ZORProtocol::Request_Q_QuestReport(std::int32_t pKeyQuest) {
    if (std::exchange(reported, pKeyQuest) == pKeyQuest && waitsForAnswer.IsPending()) return;
    waitsForAnswer = CallLater({Forever(), [] {}}, 10);
    Send(Quest::ePacketId::Q_Report, pKeyQuest);
}

void ZORProtocol::Request_Q_QuestAbort(std::int32_t pKeyQuest) {
    Send(Quest::ePacketId::Q_Abort, pKeyQuest);
}
void ZORProtocol::Request_Q_UpdateQuestProgress(const Protocol::Data::QuestConditionData& data) {
    Send(Quest::ePacketId::Q_Progress, data);
}

void ZORProtocol::Request_Q_DailyReward(std::uint16_t flagId) {
    Log::Info("Reuqest_Q_DailyReward");
    Send(DailyReward::ePacketId::Q_DailyReward, DailyReward::Q_DailyReward{flagId});
}
