/*
 * Works out restored points when somebody reads them. UpdateActionPt turns the seconds since
 * lastRecoverTime into points, and both readers run it first. UpdateActionPtInfo overwrites the
 * count and its time together with the server's numbers, since one means nothing without the
 * other.
 */
#include "player/progress/ActionPoints.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "engine/core/Log.h"
#include "events/PlayerEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerPart.h"
#include "player/progress/PlayerBuffs.h"
#include "session/TimeComponent.h"

PLAYER_PART(ActionPoints);

std::uint64_t ActionPoints::Now() {
    return TimeComponent::GetServerTimestamp();
}

std::int32_t ActionPoints::ActionPtMax() {
    return GameDataManager::GetVariableInteger(45, 0);
}

std::int64_t ActionPoints::ActionPtRestoreTime() {
    const auto& buffs = PlayerData::Of<PlayerBuffs>();
    const std::int32_t seconds = GameDataManager::GetVariableInteger(46, 0);
    constexpr auto faster = eBuffType::Buff_ActionPtRestoreSec;
    // A missing bonus reads as -1, so without the check 300 seconds would become 301.
    return buffs.CheckHaveBuffByServer(faster) ? seconds - buffs.GetBuffValueOrg(faster) : seconds;
}

void ActionPoints::UpdateActionPt(std::uint64_t now) {
    const std::int64_t period = ActionPtRestoreTime();
    if (period <= 0) return;
    // The difference is cast to signed, so a clock behind lastRecoverTime gives no points.
    const std::int64_t points = static_cast<std::int64_t>(now - lastRecoverTime) / period;
    if (points < 1) return;
    // Points above the limit stay: with 120 and a limit of 100 nothing is added or taken.
    const std::int64_t most = std::max(actionPt, ActionPtMax());
    actionPt = static_cast<std::int32_t>(std::clamp<std::int64_t>(actionPt + points, 0, most));
    // Moves on by whole periods to keep the rest: after 750 seconds at 300 a point, 2 points come
    // and 150 seconds count towards the next.
    lastRecoverTime += static_cast<std::uint64_t>(points * period);
    ZOREvent::Raise(OnActionPtChanged{});
}

std::int32_t ActionPoints::ActionPt(std::uint64_t now) {
    UpdateActionPt(now);
    return actionPt;
}

std::int64_t ActionPoints::ActionPtRemainTime(std::uint64_t now) {
    UpdateActionPt(now);
    const auto since = static_cast<std::int64_t>(now - lastRecoverTime);
    return std::max<std::int64_t>(ActionPtRestoreTime() - since, 0);
}

void ActionPoints::UpdateActionPtInfo(const Protocol::Data::sActionPtInfo& info, std::uint64_t now) {
    actionPt = static_cast<std::int32_t>(info.ActionPt);
    lastRecoverTime = info.LastRecoverTime;
    if (lastRecoverTime == 0) {
        Log::Warning("UpdateActionPtInfo lastRecoverTime == 0...");
        // Counting from 0 would make the next update see a huge span and fill the points up to the
        // limit.
        lastRecoverTime = now;
    }
    ZOREvent::Raise(OnActionPtChanged{});
}
