#include "ivra/activities/Races.h"

#include <algorithm>

#include "data/rows/QuestsRows.h"
#include "ivra/activities/Feasts.h"
#include "ivra/core/State.h"
#include "ivra/player/Mail.h"
#include "ivra/player/Profile.h"
#include "ivra/player/people/People.h"
#include "ivra/social/Rankings.h"
#include "ivra/tables/Tables.h"

namespace {

/// Those who may be in a race against each other, the first gift on the way and the last.
struct Way {
    std::int32_t first = 0, last = 0;
};
Way WayOf(const ActivityList& race) {
    Way way;
    for (const ActivityCondition& gift : tables::Rows<ActivityCondition>()) {
        if (gift.ConditionGroup != race.ConditionGroup) continue;
        if (way.first == 0) way.first = gift.Value;
        way.last = gift.Value;
    }
    return way;
}

/// The others get evenly to where they will be in the end: anywhere up to one and a half times the way.
std::uint32_t PointsIn(const ActivityList& race, std::uint32_t player) {
    const feasts::Progress& progress = feasts::Of(race);
    if (player == TheProfile().data.PlayerId) return progress.score;
    const auto [start, end] = feasts::SpanOf(race);
    const std::uint64_t now = std::clamp(servertime::Now(), start, end);
    const auto most = static_cast<std::uint32_t>(WayOf(race).last * 3 / 2);
    const std::string round = "race " + std::to_string(progress.begin / servertime::day);
    const std::uint64_t inTheEnd = people::Draw(player, round, most + 1);
    return end > start ? static_cast<std::uint32_t>(inTheEnd * (now - start) / (end - start)) : 0;
}

template <eRankType board>
std::uint32_t PointsOn(std::uint32_t player) {
    for (const ActivityList& feast : tables::Rows<ActivityList>())
        if (feast.RankGroup != 0 && feast.RankType == static_cast<std::int32_t>(board))
            return PointsIn(feast, player);
    return 0;
}
const Ranking boards[] = {
    {eRankType::Activity1, &PointsOn<eRankType::Activity1>},
    {eRankType::Activity2, &PointsOn<eRankType::Activity2>},
};

mail::Presents PresentsOf(const ActivityRank& range) {
    const auto present = [](std::int32_t type, std::int32_t key, std::int32_t value) {
        return Protocol::Outer::Mail::sMailAttach{Protocol::eMailAttachType{static_cast<std::uint8_t>(type)},
                                                  static_cast<std::uint32_t>(key),
                                                  static_cast<std::uint32_t>(value)};
    };
    return {present(range.MailAttachType01, range.MailAttachKey01, range.MailAttachValue01),
            present(range.MailAttachType02, range.MailAttachKey02, range.MailAttachValue02),
            present(range.MailAttachType03, range.MailAttachKey03, range.MailAttachValue03),
            present(range.MailAttachType04, range.MailAttachKey04, range.MailAttachValue04)};
}

}  // namespace

void races::GivePrize(const ActivityList& feast) {
    feasts::Progress& progress = feasts::Of(feast);
    const std::uint64_t end = feasts::SpanOf(feast).end;
    if (feast.RankGroup == 0 || progress.begin == 0 || progress.hasPrize || servertime::Now() < end) return;
    progress.hasPrize = 1;
    state::Changed();
    if (std::int64_t{progress.score} < WayOf(feast).first) return;
    const auto board = eRankType{static_cast<std::uint8_t>(feast.RankType)};
    const auto rank = static_cast<std::int32_t>(Ranking::RankOf(board, TheProfile().data.PlayerId));
    for (const ActivityRank& range : tables::Rows<ActivityRank>())
        if (range.RankGroup == feast.RankGroup && range.RangeMin <= rank && rank <= range.RangeMax)
            return mail::Send({.type = Protocol::eMailType::GameEvent,
                               .title = range.MailTitle,
                               .words = range.MailContext,
                               .presents = PresentsOf(range)},
                              end);
}
