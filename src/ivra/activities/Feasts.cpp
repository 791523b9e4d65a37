#include "ivra/activities/Feasts.h"

#include <algorithm>
#include <ctime>
#include <map>
#include <vector>

#include "data/rows/QuestsRows.h"
#include "ivra/activities/Races.h"
#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/debug/Commands.h"
#include "ivra/player/Deeds.h"
#include "ivra/player/things/Rewards.h"
#include "ivra/tables/Table.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "protocol/records/ActivityRecords.h"

namespace {

using feasts::Progress;
using Protocol::eActivityStage;
using Protocol::eErrorId;
using Protocol::eQuestCondition;
using namespace Protocol::Outer::Activity;

/// What its row doesn't say.
struct Kind {
    std::uint64_t day;  // of the two weeks, on which it is announced
    eQuestCondition counts;
    std::int64_t points = 1;  // for each
};
constexpr std::uint64_t roundOfAll = 14 * servertime::day;
/// By row.
constexpr Kind kinds[] = {{1, eQuestCondition::HarvestAny}, {1, eQuestCondition::OrderAny, 10},
                          {6, eQuestCondition::Fishing},    {8, eQuestCondition::ProduceStartAny},
                          {8, eQuestCondition::CollectAny}, {12, eQuestCondition::VisitAny}};

struct Kept {
    std::uint64_t since = 0;  // the player's first day
    std::map<std::int32_t, Progress> feasts;
};
Kept known;
std::int32_t dataVersion = 1;

const state::Part keptFeasts(
    "feasts", [] { return ToJson(known); },
    [](const Json& json) {
        known = {.since = servertime::Today()};
        FromJson(json, known);
        servertime::MoveDayAlong(known.since);
        for (auto& [feast, progress] : known.feasts)
            servertime::MoveDayAlong(progress.begin);
    });

const Kind* KindOf(const ActivityList& feast) {
    const auto place = static_cast<std::size_t>(feast.Pkey % tables::rowsPerTable - 1);
    return place < std::size(kinds) ? &kinds[place] : nullptr;
}

/// When the present round of it was announced, or will be.
std::uint64_t BeginOf(const Kind& kind) {
    const std::uint64_t round = (servertime::Today() - known.since) / roundOfAll;
    return known.since + round * roundOfAll + (kind.day - 1) * servertime::day;
}

eActivityStage StageOf(const ActivityList& feast) {
    const Progress& progress = feasts::Of(feast);
    const std::uint64_t now = servertime::Now();
    const auto [start, end] = feasts::SpanOf(feast);
    const auto after = [](std::uint64_t time, std::int32_t delay) {
        return time + static_cast<std::uint64_t>(delay) * 1000;
    };
    const std::uint64_t reward = after(end, feast.RewardDelay), close = after(reward, feast.CloseDelay);
    if (progress.begin == 0 || now < progress.begin) return eActivityStage::Invalid;
    return now < start    ? eActivityStage::Standby
           : now < end    ? eActivityStage::Start
           : now < reward ? eActivityStage::End
           : now < close  ? eActivityStage::Reward
                          : eActivityStage::Close;
}

std::vector<const ActivityCondition*> StepsOf(const ActivityList& feast) {
    std::vector<const ActivityCondition*> steps;
    for (const ActivityCondition& step : tables::Rows<ActivityCondition>())
        if (step.ConditionGroup == feast.ConditionGroup) steps.push_back(&step);
    return steps;
}

/// The next round begins anew, once the prize of the last one is on its way.
void BeginRounds() {
    for (const ActivityList& feast : tables::Rows<ActivityList>()) {
        const Kind* kind = KindOf(feast);
        if (!kind) continue;
        Progress& progress = feasts::Of(feast);
        races::GivePrize(feast);
        const std::uint64_t begin = BeginOf(*kind);
        if (progress.begin == begin || servertime::Now() < begin) continue;
        progress = {.begin = begin};
        state::Changed();
    }
}
const network::BeforeAnswers turnsFeasts(&BeginRounds);

const deeds::Counter counter([](eQuestCondition what, std::int32_t key, std::int64_t amount) {
    for (const ActivityList& feast : tables::Rows<ActivityList>()) {
        const Kind* kind = KindOf(feast);
        if (!kind || !deeds::Counts(kind->counts, 0, what, key) || StageOf(feast) != eActivityStage::Start)
            continue;
        Progress& progress = feasts::Of(feast);
        progress.score += static_cast<std::uint32_t>(kind->points * amount);
        state::Changed();
        network::Send(ePacketId::N_PlayerActivityScore, feast.Pkey, progress.score);
    }
});

// Requests

/// The day on which it is announced, and its place in the window, which opens on the first one: what is over
/// comes last. The client reads the row anew each time.
void WriteRow(const ActivityList& feast) {
    const auto seconds = static_cast<std::time_t>(feasts::Of(feast).begin / 1000);
    std::tm date{};
    gmtime_r(&seconds, &date);
    auto& row = const_cast<ActivityList&>(feast);
    row.DeclareDateYear = date.tm_year + 1900;
    row.DeclareDateMonth = date.tm_mon + 1;
    row.DeclareDateDay = date.tm_mday;
    row.DeclareDateHour = row.DeclareDateMinute = 0;
    constexpr std::int32_t last = 1000;
    const eActivityStage stage = StageOf(feast);
    const bool isOver = stage != eActivityStage::Standby && stage != eActivityStage::Start;
    row.Order = row.Order % last + (isOver ? last : 0);
}

const network::On list(17401, "Q_QueryActivity", PackedSize<A_QueryActivity>, [](auto&) {
    BeginRounds();  // clients ask at midnight
    std::vector<Protocol::Data::sActivityObj> all;
    for (const ActivityList& feast : tables::Rows<ActivityList>()) {
        if (!KindOf(feast)) continue;
        WriteRow(feast);
        all.push_back({feast.Pkey, StageOf(feast), true});
    }
    network::SendList(ePacketId::A_QueryActivity, all, eErrorId::Success, dataVersion);
});

const network::On progress(17403, "Q_PlayerActivityData", PackedSize<A_PlayerActivityData>,
                           [](auto& request) {
                               A_PlayerActivityData answer{.PKey = request.template Read<std::int32_t>()};
                               const auto* feast = tables::Find<ActivityList>(answer.PKey);
                               if (feast) {
                                   const Progress& reached = feasts::Of(*feast);
                                   answer.ActivityData.Score = reached.score;
                                   std::size_t place = 0;
                                   for (const ActivityCondition* step : StepsOf(*feast)) {
                                       if (place < answer.ActivityData.FinishCondition.size() &&
                                           (reached.claimed >> place & 1))
                                           answer.ActivityData.FinishCondition[place] = step->Pkey;
                                       ++place;
                                   }
                               } else {
                                   answer.Result = eErrorId::PlayerActivity_PKeyActivityListNotFound;
                               }
                               network::Send(ePacketId::A_PlayerActivityData, answer);
                           });

eErrorId Claim(const Protocol::Outer::Activity::Q_FinishCondition& asked) {
    using enum eErrorId;
    const auto* feast = tables::Find<ActivityList>(asked.PKeyActivityList);
    if (!feast || !KindOf(*feast)) return PlayerActivity_PKeyActivityListNotFound;
    const eActivityStage stage = StageOf(*feast);
    if (stage == eActivityStage::Invalid || stage == eActivityStage::Close)
        return PlayerActivity_ActivityClosed;
    const auto steps = StepsOf(*feast);
    const auto step = std::ranges::find(steps, asked.PKeyActivityCondition, &ActivityCondition::Pkey);
    if (step == steps.end()) return PlayerActivity_PKeyActivityConditionNotFound;
    Progress& reached = feasts::Of(*feast);
    const std::uint32_t bit = 1u << (step - steps.begin());
    if (reached.claimed & bit) return PlayerActivity_AlreadyFinish;
    if (std::int64_t{reached.score} < (*step)->Value) return PlayerActivity_ScoreNotEnough;
    if (!rewards::HaveRoom((*step)->Reward)) return PlayerItem_Full;
    rewards::Give((*step)->Reward);
    reached.claimed |= bit;
    state::Changed();
    return Success;
}

const network::On claim(17405, "Q_FinishCondition", PackedSize<A_FinishCondition>, [](auto& request) {
    const auto asked = request.template Read<Protocol::Outer::Activity::Q_FinishCondition>();
    const eErrorId result = Claim(asked);
    network::Send(ePacketId::A_FinishCondition, result, asked);
});

/// As if the servers had other tables now: the client reads them anew.
const Command version("feastversion", [](const Words& words) { dataVersion = NumberAt(words, 1, 1); });

}  // namespace

feasts::Progress& feasts::Of(const ActivityList& feast) {
    return known.feasts[feast.Pkey % tables::rowsPerTable];
}

feasts::Span feasts::SpanOf(const ActivityList& feast) {
    const std::uint64_t start = Of(feast).begin + static_cast<std::uint64_t>(feast.StartDelay) * 1000;
    return {start, start + static_cast<std::uint64_t>(feast.EndDelay) * 1000};
}
