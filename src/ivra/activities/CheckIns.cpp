// The gifts of the day: one for each of the first seven, then a cycle of five for good. A day that was missed
// in the first week can be made up for by an advert.

#include <algorithm>
#include <ranges>

#include "data/rows/QuestsRows.h"
#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/player/Features.h"
#include "ivra/player/things/Rewards.h"
#include "ivra/shop/Adverts.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "protocol/records/CheckInRecords.h"

namespace {

using Protocol::eErrorId;
using namespace Protocol::Outer::CheckIn;
using enum Protocol::eTurnOnFeatureType;

struct Gifts {
    Protocol::Data::sPersonalCheckIn week;
    std::uint32_t taken = 0;    // of the cycle, ever
    std::uint64_t lastDay = 0;  // on which one of them was
};
Gifts gifts;

const state::Kept keptCheckIns("checkIns", gifts,
                               [] { servertime::MoveDayAlong(gifts.week.BeginCheckInTime); });

std::int32_t Today() {
    return static_cast<std::int32_t>((servertime::Today() - gifts.week.BeginCheckInTime) / servertime::day);
}

/// Nothing is left of it.
bool IsWeekOver() {
    constexpr std::int32_t days = 7, daysToMakeUp = 2;
    const auto isTaken = [](std::int32_t day) { return gifts.week.IsTaken(day); };
    return Today() >= days + daysToMakeUp ||
           (Today() >= days && std::ranges::all_of(std::views::iota(0, days), isTaken));
}

/// The week begins on the day on which the gifts open. When it is over, the cycle takes its place.
const network::BeforeAnswers turnsWeek([] {
    if (!features::IsOn(PersonalCheckIn)) return;
    if (gifts.week.BeginCheckInTime == 0) {
        gifts.week.BeginCheckInTime = servertime::Today();
        state::Changed();
    }
    if (!IsWeekOver()) return;
    features::TurnOn(PersonalCheckIn, false);
    features::TurnOn(DailyCheckIn, true);
});

eErrorId Give(std::int32_t reward) {
    if (!rewards::HaveRoom(reward)) return eErrorId::PlayerItem_Full;
    rewards::Give(reward);
    state::Changed();
    return eErrorId::Success;
}

// The first week

eErrorId TakeDay(std::int32_t day) {
    const auto* row = tables::Find<ActivityPersonalCheckIn>(day + 1);
    if (!row) return eErrorId::PlayerPersonalCheckIn_OutOfRange;
    if (gifts.week.IsTaken(day)) return eErrorId::PlayerPersonalCheckIn_AlreadyCheckIn;
    const eErrorId result = Give(row->Reward);
    if (result == eErrorId::Success) gifts.week.Flag[0] |= 1 << day;
    return result;
}

eErrorId WhyNoWeek() {
    return features::IsOn(PersonalCheckIn) ? eErrorId::Success
                                           : eErrorId::PlayerPersonalCheckIn_NotTurnOnFeature;
}

const network::On week(17001, "Q_PersonalData", PackedSize<A_PersonalData>,
                       [](auto&) { network::Send(ePacketId::A_PersonalData, WhyNoWeek(), gifts.week); });

const network::On day(17003, "Q_PersonalCheckIn", PackedSize<A_PersonalCheckIn>, [](auto&) {
    eErrorId result = WhyNoWeek();
    if (result == eErrorId::Success) result = TakeDay(Today());
    network::Send(ePacketId::A_PersonalCheckIn, result, gifts.week);
});

const network::On missedDay(17005, "Q_PersonalMakeUp", PackedSize<A_PersonalMakeUp>, [](auto& request) {
    constexpr adverts::Type missedGift = 3;
    const auto position = request.template Read<std::uint32_t>();
    eErrorId result = WhyNoWeek();
    if (result == eErrorId::Success && std::int64_t{position} >= Today())
        result = eErrorId::PlayerPersonalCheckIn_ErrMakeUpPosition;
    if (result == eErrorId::Success)
        result = adverts::Reward(missedGift,
                                 [=](const auto&) { return TakeDay(static_cast<std::int32_t>(position)); });
    network::Send(ePacketId::A_PersonalMakeUp, result, position, gifts.week);
});

// The cycle

bool IsTodayTaken() {
    return gifts.lastDay == servertime::Today();
}

GroupPKeys Cycle() {
    GroupPKeys keys{};
    for (const ActivityDailyLogin& row : tables::Rows<ActivityDailyLogin>())
        if (row.Day >= 1 && row.Day <= std::ssize(keys))
            keys[static_cast<std::size_t>(row.Day - 1)] = row.Pkey;
    return keys;
}

/// Today's place also after today's gift.
std::uint32_t Position() {
    return (gifts.taken - (IsTodayTaken() ? 1 : 0)) % Protocol::Constant::cDailyCheckInLength;
}

void TellCycle(ePacketId number, eErrorId result) {
    constexpr std::int32_t group = 1;
    const std::uint64_t next = servertime::Today() + (IsTodayTaken() ? servertime::day : 0);
    network::Send(number, A_DailyData{result, {next, Position(), group}, Cycle()});
}

eErrorId WhyNoCycle() {
    return features::IsOn(DailyCheckIn) ? eErrorId::Success : eErrorId::PlayerDailyCheckIn_NotTurnOnFeature;
}

eErrorId TakeToday() {
    if (const eErrorId why = WhyNoCycle(); why != eErrorId::Success) return why;
    if (IsTodayTaken()) return eErrorId::PlayerDailyCheckIn_TimeIsNotUp;
    const auto* row = tables::Find<ActivityDailyLogin>(Cycle()[Position()]);
    if (!row) return eErrorId::PlayerDailyCheckIn_ErrGroup;
    const eErrorId result = Give(row->Reward);
    if (result != eErrorId::Success) return result;
    ++gifts.taken;
    gifts.lastDay = servertime::Today();
    return result;
}

const network::On cycle(17007, "Q_DailyData", PackedSize<A_DailyData>,
                        [](auto&) { TellCycle(ePacketId::A_DailyData, WhyNoCycle()); });
const network::On ofToday(17009, "Q_DailyCheckIn", PackedSize<A_DailyCheckIn>, [](auto&) {
    const eErrorId result = TakeToday();
    TellCycle(ePacketId::A_DailyCheckIn, result);
});

}  // namespace
