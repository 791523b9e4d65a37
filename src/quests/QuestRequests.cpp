/*
 * Turns each question about quests into a packet: an id and at most one value. Reporting, aborting
 * and taking a box go through SendOnce, the others through Send. None of the requests returns a
 * result.
 */
#include "quests/QuestRequests.h"

#include "engine/core/Log.h"
#include "protocol/PacketIds.h"
#include "session/SendOnce.h"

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
void ZORProtocol::Request_Q_QuestReport(std::int32_t pKeyQuest) {
    SendOnce(Quest::ePacketId::Q_Report, pKeyQuest);
}
// Asks with the same packet id and key that the report is sent with. If one of them changes, the
// other must follow, or a waiting report isn't found.
bool ZORProtocol::IsReporting(std::int32_t pKeyQuest) {
    return IsWaiting(Quest::ePacketId::Q_Report, pKeyQuest);
}
void ZORProtocol::Request_Q_QuestAbort(std::int32_t pKeyQuest) {
    SendOnce(Quest::ePacketId::Q_Abort, pKeyQuest);
}
void ZORProtocol::Request_Q_UpdateQuestProgress(const Protocol::Data::QuestConditionData& data) {
    Send(Quest::ePacketId::Q_Progress, data);
}

void ZORProtocol::Request_Q_DailyReward(std::uint16_t flagId) {
    Log::Info("Reuqest_Q_DailyReward");
    SendOnce(DailyReward::ePacketId::Q_DailyReward, DailyReward::Q_DailyReward{flagId});
}
