// Feasts: what is asked of the server, and what it says.

#include "engine/core/Log.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "player/activities/ActivityRequests.h"
#include "player/activities/PlayerActivity.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/SendOnce.h"
#include "session/SysPluginNet.h"

using namespace Protocol::Outer::Activity;

// The answer arrives in `OnActivities`; storing that list then sends `Q_PlayerActivityData` for
// those feasts whose progress isn't known yet.
void ZORProtocol::Q_QueryActivity() {
    Log::Info("Q_QueryActivity");
    Send(ePacketId::Q_QueryActivity);
}
void ZORProtocol::Q_PlayerActivityData(std::int32_t activityKey) {
    Send(ePacketId::Q_PlayerActivityData, activityKey);
}
// Nothing is marked as claimed here. The mark is set when `OnFinishCondition` gets a successful
// answer, so a refused claim leaves the step as it was.
void ZORProtocol::Q_FinishCondition(std::int32_t activityKey, std::int32_t conditionKey) {
    Log::Info("Q_FinishCondition {},{}", activityKey, conditionKey);
    SendOnce(ePacketId::Q_FinishCondition,
             Protocol::Outer::Activity::Q_FinishCondition{activityKey, conditionKey});
}

namespace {

PlayerActivity& Feasts() {
    return PlayerData::Of<PlayerActivity>();
}

// The list and its version are handed over together, because the version decides whether the list
// may be used at all. An answer that fails the check changes nothing, and the earlier list stays.
void OnActivities(const A_QueryActivity& answer,
                  const std::vector<Protocol::Data::sActivityObj>& activities) {
    Log::Info("A_QueryActivity");
    if (SysPluginNet::CheckSuccess(answer.Result))
        Feasts().SetActivityDataAndVersion(answer.DataVersion, activities);
}

// The answer names its feast by key, so answers for several feasts may come in any order.
void OnPlayerActivityData(const A_PlayerActivityData& answer) {
    if (SysPluginNet::CheckSuccess(answer.Result))
        Feasts().SetPlayerActivityData(answer.PKey, answer.ActivityData);
}

// The answer repeats both keys, so the claimed step is found without remembering what was asked.
void OnFinishCondition(const A_FinishCondition& answer) {
    if (!SysPluginNet::CheckSuccess(answer.Result)) return;
    Log::Info("A_FinishCondition {},{}", answer.PKeyActivityList, answer.PKeyActivityCondition);
    Feasts().UpdatePlayerActivityFinish(answer.PKeyActivityList, answer.PKeyActivityCondition, true);
}

// This message carries no result to check: the score replaces the old one as it comes.
void OnScore(std::int32_t activityKey, std::uint32_t score) {
    Feasts().UpdatePlayerActivityScore(activityKey, score);
}

const RegProtocol handlers[] = {
    {ePacketId::A_QueryActivity, &OnActivities},
    {ePacketId::A_PlayerActivityData, &OnPlayerActivityData},
    {ePacketId::A_FinishCondition, &OnFinishCondition},
    {ePacketId::N_PlayerActivityScore, &OnScore},
};

/// Feasts begin and end at midnight.
const RegEvent newDay(+[](const OnNewDay&) { ZORProtocol::Q_QueryActivity(); });

}  // namespace
