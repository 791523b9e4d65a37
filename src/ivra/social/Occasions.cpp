// What the others have something to say about: season, weather, time of the day, and what the player did
// today.

#include <array>
#include <utility>

#include "data/rows/SystemRows.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/player/Deeds.h"
#include "ivra/session/Village.h"
#include "ivra/social/ChatLines.h"
#include "ivra/time/Calendar.h"
#include "ivra/time/ServerTime.h"
#include "ivra/world/Weather.h"
#include "protocol/BigMapGrid.h"

namespace {

using chat::When;
using Protocol::eQuestCondition;

/// The day on which the player did it last.
std::array<std::uint64_t, static_cast<std::size_t>(When::Count)> lastDone{};

// Keeps the days under the name "lately". The array is indexed by When, so the order of that enum
// decides which place belongs to which deed.
const state::Kept keptLately("lately", lastDone);

// Always stands for a deed that nobody talks about; the counter below then leaves the days alone.
When OccasionOf(eQuestCondition deed) {
    switch (deed) {
        case eQuestCondition::Harvest:
            return When::Reaped;
        case eQuestCondition::Fishing:
            return When::Fished;
        case eQuestCondition::OrderType:
            return When::Delivered;
        case eQuestCondition::BuildingCount:
            return When::Built;
        case eQuestCondition::ProduceStart:
            return When::Baked;
        case eQuestCondition::Collect:
            return When::Gathered;
        case eQuestCondition::BigMapTrade:
            return When::Traded;
        case eQuestCondition::PlayerLevel:
            return When::Grown;
        default:
            return When::Always;
    }
}

const deeds::Counter remembers([](eQuestCondition what, std::int32_t, std::int64_t) {
    const When occasion = OccasionOf(what);
    if (occasion == When::Always) return;
    std::uint64_t& day = lastDone[static_cast<std::size_t>(occasion)];
    // The exchange yields the day noted before. Only the first such deed of a day changes
    // anything, so thirty harvests in one day call state::Changed once.
    if (std::exchange(day, servertime::Today()) != servertime::Today()) state::Changed();
});

bool Falls(std::int32_t kind) {
    // There may be no weather for the area, and then nothing falls. The last six digits of a Pkey
    // are its row: 12,000,003 gives 3, which IsNow passes for rain.
    const WeatherAbout* today = weather::At(BigMapGrid::AreaOfGrid(village::Grid()));
    return today && today->Pkey % 1'000'000 == kind;
}

}  // namespace

bool chat::IsNow(When when) {
    constexpr std::int32_t rain = 3, snow = 4;
    const calendar::Date date = calendar::At(servertime::Now());
    switch (when) {
        case When::Always:
            return true;
        case When::Spring:
            return date.season == calendar::Spring;
        case When::Summer:
            return date.season == calendar::Summer;
        case When::Fall:
            return date.season == calendar::Fall;
        case When::Winter:
            return date.season == calendar::Winter;
        case When::Rain:
            return Falls(rain);
        case When::Snow:
            return Falls(snow);
        case When::Morning:
            return date.moment == calendar::Dawn;
        case When::Night:
            return date.moment == calendar::Night;
        default:
            // The rest are deeds. They lapse by themselves when the day changes, as the noted day
            // no longer equals today, so nothing has to be reset. When::Count must not be passed:
            // it lies one past the end of the array.
            return lastDone[static_cast<std::size_t>(when)] == servertime::Today();
    }
}
