// The tasks of the day, the points that they bring, and the boxes that open with so many points.

#include "ivra/quests/DailyTasks.h"

#include <algorithm>
#include <array>
#include <vector>

#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/State.h"
#include "ivra/player/Profile.h"
#include "ivra/player/things/Money.h"
#include "ivra/player/things/Rewards.h"
#include "ivra/quests/QuestState.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/Calendar.h"
#include "ivra/time/ServerTime.h"

namespace {

using Protocol::eCurrencyType;
using Protocol::eErrorId;
using quests::TheState;
using namespace Protocol::Outer;

constexpr std::uint16_t boxes = 4;

void SetBox(std::uint16_t box, bool isTaken) {
    const std::uint64_t bit = std::uint64_t{1} << box;
    auto& taken = TheState().boxes;
    // Leaves early if the box is already so, which also lets the line below simply flip the bit. A
    // new day thus sends a message only for boxes that were taken.
    if (((taken & bit) != 0) == isTaken) return;
    taken ^= bit;
    state::Changed();
    network::Send(Refresh::ePacketId::N_RefreshDailyReward, box, Bool8(isTaken));
}

/// Ten levels share a row.
std::int32_t RewardOf(std::uint16_t box) {
    const std::uint32_t level = std::max(TheProfile().data.Level, 1u);
    // Rounds up to the next ten: levels 1 to 10 use row 10, and level 11 uses row 20. A level of 0
    // was raised to 1 above.
    const auto* row = tables::Find<QuestDailyReward>(static_cast<std::int32_t>((level + 9) / 10 * 10));
    // The box is used as an index unchecked, so it must be below 4; `Open` sees to that.
    return row ? std::array{row->PointReward01, row->PointReward02, row->PointReward03,
                            row->PointReward04}[box]
               : 0;
}

// Every check comes before the reward is given, so a refusal changes nothing.
eErrorId Open(std::uint16_t box) {
    constexpr std::int32_t pointsOfFirst = 112, never = 1'000'000;
    if (box >= boxes) return eErrorId::PlayerDailyReward_OutOfRange;
    if (TheState().boxes >> box & 1) return eErrorId::PlayerDailyReward_AlreadyDone;
    // Each box has its own variable, 112 to 115: box 2 needs the points in 114.
    const std::int64_t needed = tables::Variable(pointsOfFirst + box, never);
    if (money::Has(eCurrencyType::DailyActive) < needed) return eErrorId::PlayerDailyReward_NotEnough;
    const std::int32_t reward = RewardOf(box);
    if (reward == 0) return eErrorId::PlayerDailyReward_NotFound;
    if (!rewards::HaveRoom(reward)) return eErrorId::PlayerItem_Full;
    rewards::Give(reward);
    SetBox(box, true);
    return eErrorId::Success;
}

const network::On question(6040, "Q_DailyReward", 12, [](auto&) {
    // Comes first, so that the answer shows the boxes of today and not of yesterday.
    quests::BeginDay();
    network::Send(Information::ePacketId::A_DailyReward, eErrorId::Success, TheState().boxes);
});

const network::On open(14801, "Q_DailyReward", 6, [](auto& request) {
    const auto box = request.template Read<std::uint16_t>();
    network::Send(DailyReward::ePacketId::A_DailyReward, Open(box), box);
});

bool EndsWithDay(const QuestList& quest) {
    return quests::TypeOf(quest) == eQuestDataType::Daily || quests::TypeOf(quest) == eQuestDataType::Season;
}
std::int32_t SeasonOf(const QuestList& quest) {
    // The season is the tens digit of the key: one that ends in 23 belongs to season 2.
    return quest.Pkey / 10 % 10;
}
/// Seasons are shorter than days, but tasks stay until midnight: the first ones settle it.
std::int32_t SeasonOfToday() {
    // A season task that is running or has its flag set fixes the season for the rest of the day.
    // Only without one does the calendar decide.
    for (const QuestList& quest : tables::Rows<QuestList>())
        if (quests::TypeOf(quest) == eQuestDataType::Season &&
            (quests::Find(quest.Pkey) || quests::HasFlag(quest.QuestFlag)))
            return SeasonOf(quest);
    return calendar::At(servertime::Now()).season;
}

/// Of the tables' pools, the last one that the player's level has reached.
const QuestDaily* PoolOfToday() {
    const auto level = static_cast<std::int32_t>(std::max(TheProfile().data.Level, 1u));
    const QuestDaily* pool = nullptr;
    // Goes by the order of the rows, so they have to stand in rising order of `PlayerLevel`.
    for (const QuestDaily& row : tables::Rows<QuestDaily>())
        if (row.PlayerLevel <= level) pool = &row;
    return pool;
}
std::vector<std::int32_t> TasksOf(const QuestDaily& pool) {
    std::vector tasks{pool.QuestId01, pool.QuestId02, pool.QuestId03, pool.QuestId04, pool.QuestId05,
                      pool.QuestId06, pool.QuestId07, pool.QuestId08, pool.QuestId09, pool.QuestId10,
                      pool.QuestId11, pool.QuestId12, pool.QuestId13, pool.QuestId14, pool.QuestId15};
    // Unused columns are 0. They go, so that the turn in `GiveDailyTasks` counts real tasks only.
    std::erase(tasks, 0);
    return tasks;
}
bool IsOfToday(const QuestList& quest) {
    // Tasks with their flag set count as well, so `GiveTasks` can run again on the same day and
    // adds only what is lacking.
    return quests::TypeOf(quest) == eQuestDataType::Daily &&
           (quests::Find(quest.Pkey) || quests::HasFlag(quest.QuestFlag));
}

/// Each day goes on in the pool where the day before ended, so that it asks for something else.
void GiveDailyTasks() {
    const QuestDaily* pool = PoolOfToday();
    if (!pool) return;
    const auto tasks = TasksOf(*pool);
    // If the pool asks for 5 and 3 are there, 2 are lacking.
    auto lacking = pool->QuestCount - std::ranges::count_if(tables::Rows<QuestList>(), &IsOfToday);
    // One round through the pool at most, so it ends even if too few tasks can start.
    for (std::size_t i = 0; i < tasks.size() && lacking > 0; ++i) {
        auto& next = TheState().nextTask;
        // The pool may have changed since the last time and be shorter. With 10 tasks, place 9 is
        // followed by 10 % 10 = 0.
        next %= tasks.size();
        // The place moves on even if the task can't start, and is kept for the next day.
        const auto* quest = tables::Find<QuestList>(tasks[next++]);
        if (quests::WhyNotStart(quest) != eErrorId::Success) continue;
        quests::Start(*quest);
        --lacking;
    }
}

/// Midnight comes to those who play late, too.
const network::EachUpdate beginsDay([] {
    // Day 0 means that no day has begun yet; the first one isn't begun from here.
    if (TheState().day != 0) quests::BeginDay();
});

}  // namespace

void quests::BeginDay() {
    // Cheap enough for each update, since it does nothing until the date changes.
    if (TheState().day == servertime::Today()) return;
    // One is passed over: else two days would take turns for a player who can do twice as many as a day asks
    // for.
    if (TheState().day != 0) ++TheState().nextTask;
    TheState().day = servertime::Today();
    state::Changed();
    // Takes away all that is there. The cast comes before the minus, which would wrap round on an
    // unsigned number.
    money::Add(eCurrencyType::DailyActive, -std::int64_t{money::Has(eCurrencyType::DailyActive)});
    for (std::uint16_t box = 0; box < boxes; ++box)
        SetBox(box, false);
    for (const QuestList& quest : tables::Rows<QuestList>()) {
        if (!EndsWithDay(quest)) continue;
        // Old tasks and flags must be gone before `GiveTasks`: else they would count as today's,
        // and yesterday's season would stay.
        Drop(quest.Pkey);
        SetFlag(quest.QuestFlag, false);
    }
    GiveTasks();
}

void quests::GiveTasks() {
    GiveDailyTasks();
    // Settled once before the loop, whose own starts would otherwise have a say in it.
    const std::int32_t season = SeasonOfToday();
    for (const QuestList& quest : tables::Rows<QuestList>())
        if (TypeOf(quest) == eQuestDataType::Season && SeasonOf(quest) == season &&
            WhyNotStart(&quest) == eErrorId::Success)
            Start(quest);
}
