#include "player/VillageVisit.h"

#include <deque>

#include "engine/core/time/Clock.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "events/SocialEvents.h"
#include "player/CacheLoginData.h"
#include "protocol/PacketIds.h"
#include "protocol/records/social/SocialRecords.h"
#include "session/MessageTable.h"
#include "session/StateManager.h"
#include "session/ZORProtocol.h"
#include "ui/dialog/UIPromptMessage.h"

using namespace Protocol::Outer;

void ZORProtocol::Request_Q_CheckBlack(std::uint32_t targetPlayerID) {
    Send(Social::ePacketId::Q_CheckBlack, targetPlayerID);
}

namespace {

struct Check {
    std::uint32_t village;
    double lapses;        // game time
    Ref<StateBase> from;  // where the player was then
};
/// Those without an answer yet. Answers don't say whose village they mean, but come in this order.
std::deque<Check> checks;

void EnterVillageResult(std::uint32_t village, bool inTargetBlack) {
    constexpr std::int32_t notWelcome = 1900029;
    if (inTargetBlack) return UIPromptMessage::CenterMsg(notWelcome);
    CacheLoginData::set_village_id(static_cast<std::int32_t>(village));
    StateManager::ChangeState<StateBasicControl>();
    ZOREvent::Raise(OnEnterVilliageOtherProcess{});
}

/// Only the last one counts, and none once the player has gone elsewhere: they have thought better of it.
void Response_A_CheckBlack(const Social::A_CheckBlack& answer) {
    std::erase_if(checks, [](const Check& check) { return check.lapses < Clock::Now(); });
    if (checks.empty()) return;
    const Check answered = checks.front();
    checks.pop_front();
    // A check that failed keeps nobody away: the village itself refuses whoever isn't welcome.
    const bool isWanted = checks.empty() && answered.from == StateManager::state();
    if (isWanted) EnterVillageResult(answered.village, answer.IsBlack == 1);
}
const RegProtocol handlers[] = {{Social::ePacketId::A_CheckBlack, &Response_A_CheckBlack}};

const RegEvent listeners[] = {+[](const OnConnectionLost&) { checks.clear(); }};

}  // namespace

void CheckBeforeEnterVillage(std::uint32_t targetID, std::uint32_t village) {
    constexpr double patience = 10;
    checks.push_back({village, Clock::Now() + patience, StateManager::state()});
    ZORProtocol::Request_Q_CheckBlack(targetID);
}
