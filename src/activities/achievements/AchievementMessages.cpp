// Achievements: all of them are asked for at game entry, and each change comes by itself.

#include <algorithm>

#include "activities/achievements/AchievementRequests.h"
#include "activities/achievements/PlayerAchievements.h"
#include "protocol/ErrorId.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/SysPluginNet.h"
#include "session/ZORProtocol.h"

using namespace Protocol::Outer::Achievement;

void ZORProtocol::Achievement_Q_GetAchievement() {
    Send(ePacketId::Q_GetAchievement, std::uint32_t{0});
}
// Names only the achievement and not the star. A refusal comes back as A_SendAchievementError.
void ZORProtocol::Achievement_Q_GetAchievementReward(std::int32_t achievementId) {
    Send(ePacketId::Q_GetAchievementReward, achievementId);
}

namespace {

// A single change goes through UpdateAchievementData, which also raises the event and sets the red
// point.
void Achievement_A_GetOneAchievementInfo(const Protocol::Data::AchievementInfo& info) {
    PlayerData::Of<PlayerAchievements>().UpdateAchievementData(info);
}

void Achievement_A_GetAchievementInfo(const A_GetAchievementInfo& part) {
    // Limits the announced number to the size of the array, so a larger nSendCount can't read past
    // its end. With nSendCount 5 only entries 0 to 4 are used.
    const auto count = std::min<std::size_t>(part.nSendCount, part.info.size());
    // The flag belongs to the whole part: each of its entries gets true when nTag is 1.
    for (std::size_t i = 0; i < count; ++i)
        PlayerData::Of<PlayerAchievements>().SetAchievementData(part.info[i], part.nTag == 1);
}

// Leaves the achievements as they are; only the result is passed on.
void Achievement_A_SendAchievementError(Protocol::eErrorId result) {
    SysPluginNet::CheckSuccess(result);
}

// A handler's parameters have to match what its packet carries.
const RegProtocol handlers[] = {
    {ePacketId::A_GetAchievementInfo, &Achievement_A_GetAchievementInfo},
    {ePacketId::A_GetOneAchievementInfo, &Achievement_A_GetOneAchievementInfo},
    {ePacketId::A_SendAchievementError, &Achievement_A_SendAchievementError},
};

}  // namespace
