// The VIP standing: points for each day and for diamonds; levels with their bonuses, a gift each day and a
// pack.

#include "ivra/shop/Vip.h"

#include <algorithm>
#include <vector>

#include "common/Periods.h"
#include "data/rows/ItemsRows.h"
#include "data/rows/SystemRows.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/debug/Commands.h"
#include "ivra/player/Progress.h"
#include "ivra/player/things/Effects.h"
#include "ivra/player/things/Rewards.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "native/Read.h"
#include "protocol/records/VipRecords.h"

namespace {

using Protocol::eErrorId;
using namespace Protocol::Outer;
using VipInfo::N_Information;

// What is kept has the same form as what is sent. `contLoginCheckTime` is the start of the last
// counted day in seconds; bit n of `hasBuyStatus` stands for the pack of level n.
N_Information standing;

/// Null for a level that there isn't.
const VipList* LevelRow(std::uint32_t level) {
    for (const VipList& row : tables::Rows<VipList>())
        if (std::int64_t{row.VipLevel} == level) return &row;
    return nullptr;
}

/// Levels without a pack count as bought: else the badge would never go out.
std::uint64_t LevelsWithoutPack() {
    // Level 3 without a pack sets the value 8. The mask keeps the shift within 64 bits.
    std::uint64_t bits = 0;
    for (const VipList& row : tables::Rows<VipList>())
        if (row.CashBox == 0) bits |= std::uint64_t{1} << (row.VipLevel & 63);
    return bits;
}

const state::Kept keptVip("vip", standing, [] {
    // `MoveDayAlong` works on milliseconds, the field holds seconds: hence the way there and back.
    // The bits for levels without a pack are only added, so bought ones stay.
    std::uint64_t lastDay = standing.contLoginCheckTime * 1000;
    servertime::MoveDayAlong(lastDay);
    standing.contLoginCheckTime = lastDay / 1000;
    servertime::MoveAlong(standing.canRewardVipPointTime, standing.canRewardDailyTime);
    standing.hasBuyStatus |= LevelsWithoutPack();
});

void Tell(std::uint32_t why = 0) {
    // `why` goes into a copy, so that the reason for one message isn't kept and told again with
    // the next.
    N_Information told = standing;
    told.notifyType = why;
    state::Changed();
    network::Send(VipInfo::ePacketId::N_Information, told);
}

/// The streak ends with a day on which the player wasn't here.
void CountDay() {
    // A second call on the same day changes nothing, so each request may call it. Last counted
    // yesterday with a streak of 4 gives 5; a gap of one day or more gives 1.
    const std::uint64_t today = servertime::Today() / 1000, aDay = periods::day / 1000;
    if (standing.contLoginCheckTime == today) return;
    standing.contLoginDay = standing.contLoginCheckTime + aDay == today ? standing.contLoginDay + 1 : 1;
    standing.contLoginCheckTime = today;
    state::Changed();
}

std::int32_t PointsOfDay() {
    const auto* row = tables::Find<VariableIntegerintArray>(17);
    const auto points = row ? ListOf<std::int32_t>(row->Value) : std::vector<std::int32_t>();
    if (points.empty()) return 0;
    // One entry for each day of the streak, the last for all days after. With 5, 10, 15, day 2
    // brings 10 and day 9 brings 15. A streak still at 0 counts as day 1, which keeps the index in
    // range.
    return points[std::min<std::size_t>(std::max(standing.contLoginDay, 1u), points.size()) - 1];
}

/// Each level keeps what the ones before it brought.
void GiveBonuses(const VipList& level) {
    for (const std::int32_t key : ListOf<std::int32_t>(level.BuffDataId)) {
        const auto* bonus = tables::Find<BuffList>(key);
        const auto values = bonus ? ListOf<std::int32_t>(bonus->TypeValue) : std::vector<std::int32_t>();
        if (!values.empty()) buffs::Set(bonus->Type, values.front());
    }
}

eErrorId AddPoints(std::int32_t points) {
    // At the highest level points are refused, not gathered.
    if (!LevelRow(standing.vip + 1)) return eErrorId::PlayerVipPoint_Limit;
    standing.vipPoint += static_cast<std::uint32_t>(std::max(points, 0));
    const std::uint32_t before = standing.vip;
    // Points aren't spent on a level: `VipExp` is the total at which one leaves it. If levels 0
    // and 1 have 100 and 300, then 350 points lead from 0 to 2 in one call, with the bonuses of
    // both steps, provided there is a level 2.
    for (const VipList* level = LevelRow(standing.vip); level;) {
        const VipList* next = LevelRow(standing.vip + 1);
        if (!next || std::int64_t{standing.vipPoint} < level->VipExp) break;
        GiveBonuses(*next);
        ++standing.vip;
        level = next;
    }
    state::Changed();
    network::Send(Refresh::ePacketId::N_RefreshPlayerVipPoint, standing.vipPoint);
    if (standing.vip != before) network::Send(Refresh::ePacketId::N_RefreshPlayerVip, standing.vip);
    return eErrorId::Success;
}

const Effect clover(Protocol::eTransformType::PlayerVipPoint,
                    [](std::int32_t points, std::int32_t) { return AddPoints(points); });

const Command addPoints("vippoints", [](const Words& words) { AddPoints(NumberAt(words, 1)); });

// Requests

constexpr std::size_t onlyResult = PackedSize<eErrorId>;

const network::On question(16401, "Q_Information", onlyResult, [](auto&) {
    CountDay();
    // The standing goes out before the answer, so the client has it when the answer comes.
    Tell();
    network::Send(VipInfo::ePacketId::A_Information, eErrorId::Success);
});

/// Once a day.
eErrorId Take(std::uint64_t& nextTime, eErrorId (*give)()) {
    // `nextTime` is a field of `standing`, and is set only after success: a full backpack doesn't
    // cost the day's gift. It is set after `give`, so the caller must call `Tell` for the change
    // to be saved. The day is counted first because the points depend on the streak.
    CountDay();
    if (servertime::Seconds() <= nextTime) return eErrorId::PlayerVip_NotYet;
    const eErrorId result = give();
    if (result == eErrorId::Success) nextTime = servertime::Tomorrow();
    return result;
}

const network::On takePoints(16403, "Q_RewardVipPoint", onlyResult, [](auto&) {
    constexpr std::uint32_t pointsOfDay = 2;
    // The plus turns the lambda into the plain function pointer that `Take` asks for.
    const eErrorId result = Take(
        standing.canRewardVipPointTime, +[] { return AddPoints(PointsOfDay()); });
    if (result == eErrorId::Success) Tell(pointsOfDay);
    network::Send(VipInfo::ePacketId::A_RewardVipPoint, result);
});

eErrorId GiveDailyReward() {
    const VipList* level = LevelRow(standing.vip);
    if (!level) return eErrorId::PlayerVip_TableFail;
    if (!rewards::HaveRoom(level->DailyReward)) return eErrorId::PlayerVip_RewardCheck;
    rewards::Give(level->DailyReward);
    return eErrorId::Success;
}

const network::On takeGift(16405, "Q_RewardDaily", onlyResult, [](auto&) {
    const eErrorId result = Take(standing.canRewardDailyTime, &GiveDailyReward);
    if (result == eErrorId::Success) Tell();
    network::Send(VipInfo::ePacketId::A_RewardDaily, result);
});

}  // namespace

std::uint32_t vip::Level() {
    return standing.vip;
}

bool vip::HasPack(std::int32_t level) {
    // Levels that have no bit count as had: the shift stays in range, and the store offers no pack
    // for them.
    return level < 0 || level > 63 || (standing.hasBuyStatus >> level & 1);
}

void vip::GetPack(std::int32_t level) {
    constexpr std::uint32_t packBought = 4;
    // A level without a bit is left out, yet the client is told all the same.
    if (level >= 0 && level <= 63) standing.hasBuyStatus |= std::uint64_t{1} << level;
    Tell(packBought);
}
