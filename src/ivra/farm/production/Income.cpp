// Buildings that yield something by themselves: so much each cycle, until they can't hold more. All that is
// kept is when the present pile began.

#include "ivra/farm/production/Income.h"

#include <algorithm>
#include <vector>

#include "data/rows/BuildingsRows.h"
#include "ivra/core/Library.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/farm/Refusals.h"
#include "ivra/farm/production/Told.h"
#include "ivra/player/things/Items.h"
#include "ivra/session/Entry.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "protocol/records/farm/ProduceRecords.h"

namespace income {
namespace {

using BuildingRecords::UpdateReciveUICSData;
using ProduceRecords::ReceiveData;
using Protocol::eErrorId;

struct Source {
    std::uint64_t building = 0;
    std::uint64_t since = 0;  // seconds
    std::uint64_t day = 0;    // of the last fetching
    // How often it was emptied on that day, not how many items came of it.
    std::uint32_t fetched = 0;
};
std::vector<Source> sources;

const state::Kept keptIncome("income", sources, [] {
    for (Source& source : sources)
        servertime::MoveAlong(source.since);
});

/// Null unless it yields something now.
const BuildingListList* RowOf(const UpdateBuilding& building) {
    const auto* row = buildings::IsInUse(building) ? buildings::RowOf(building) : nullptr;
    // The count and the time must be above 0, because MostCycles and CyclesOf divide by them. Rows
    // for those two should come from here.
    return row && row->GetItemId != 0 && row->GetCount > 0 && row->GetTime > 0 ? row : nullptr;
}
const BuildingListList* RowOf(std::uint64_t id) {
    const UpdateBuilding* building = buildings::Find(id);
    return building ? RowOf(*building) : nullptr;
}

Source* Find(std::uint64_t id) {
    // Leads into the list, so it must not be kept across a change to the sources.
    const auto found = std::ranges::find(sources, id, &Source::building);
    return found == sources.end() ? nullptr : &*found;
}

std::int32_t MostCycles(const BuildingListList& row) {
    // Whole cycles only: a stock of 50 at 20 a cycle gives 2, so the most that can wait is 40 and
    // not 50.
    return row.GetStock / row.GetCount;
}
std::int32_t CyclesOf(const Source& source, const BuildingListList& row) {
    const std::uint64_t now = servertime::Seconds();
    // If the clock stands before the beginning, nothing has passed; the unsigned difference would
    // otherwise be huge.
    const std::uint64_t passed = now > source.since ? now - source.since : 0;
    const std::uint64_t cycles = passed / static_cast<std::uint64_t>(row.GetTime);
    // Limited before it is narrowed, so even a very long absence fits. With 600 seconds a cycle,
    // 1500 seconds make 2 cycles.
    return static_cast<std::int32_t>(
        std::min(cycles, static_cast<std::uint64_t>(std::max(MostCycles(row), 0))));
}

/// How much waits there.
std::int32_t CountIn(std::uint64_t id) {
    const auto* row = RowOf(id);
    const Source* source = row ? Find(id) : nullptr;
    return source ? CyclesOf(*source, *row) * row->GetCount : 0;
}

std::uint32_t FetchedToday(const Source& source) {
    // An older day counts as 0, so nothing has to be reset at midnight.
    return source.day == servertime::Today() ? source.fetched : 0;
}

// What the game has been told of each building. Fetch forgets one entry and a new entry clears
// all, so that the counts are told afresh.
Told<std::int32_t> told;

/// A building begins when it is taken into use, and anew when it comes out of storage.
void Follow() {
    const std::size_t before = sources.size();
    // Whatever yields nothing now loses its pile, and starts from nothing if it comes back.
    std::erase_if(sources, [](const Source& source) { return !RowOf(source.building); });
    bool hasChanged = sources.size() != before;
    for (const UpdateBuilding& building : buildings::All()) {
        const auto* row = RowOf(building);
        if (!row) continue;
        const std::uint64_t id = building.DomainObjectId;
        if (!Find(id)) {
            sources.push_back({id, servertime::Seconds()});
            hasChanged = true;
        }
        const std::int32_t count = CountIn(id);
        if (const Twin* twin = told.Tell(id, count))
            twin->Call("UpdateReciveUICS",
                       UpdateReciveUICSData{row->GetItemId, count, MostCycles(*row) * row->GetCount});
    }
    // Only a change in the list needs saving. A growing pile doesn't, since its count is worked
    // out from the time.
    if (hasChanged) state::Changed();
}

const library::EachUpdate showsIncome([](double) { Follow(); });
const entry::Ready showsIncomeAgain([] { told = {}; });

std::vector<std::pair<std::uint64_t, std::int32_t>> flying;  // to be told with the answer

eErrorId Fetch(Twin&, std::uint64_t id) {
    const auto* row = RowOf(id);
    Source* source = row ? Find(id) : nullptr;
    if (!source) return eErrorId::ProduceBuilding_NoBuilding;
    // Before the checks, so the game is told the true count again after a refusal, too.
    told.Forget(id);
    // The limit is on fetchings, not on items. A row with 0 or less allows none.
    if (FetchedToday(*source) >= static_cast<std::uint32_t>(std::max(row->DailyMax, 0)))
        return eErrorId::ProduceBuilding_NoProductItem;
    const std::int32_t cycles = CyclesOf(*source, *row);
    if (cycles < 1) return eErrorId::ProduceBuilding_NoProduce;
    const ItemData yield{row->GetItemId, static_cast<std::uint16_t>(cycles * row->GetCount)};
    if (!items::HaveRoom({&yield, 1})) return eErrorId::PlayerItem_Full;
    items::Add(yield.PKeyItem, yield.Num);
    // The count has to come before the day: the other way round, yesterday's fetchings would pass
    // for today's.
    source->fetched = FetchedToday(*source) + 1;
    source->day = servertime::Today();
    // What has begun goes on, unless it had stopped.
    const bool wasFull = cycles >= MostCycles(*row);
    // Begun at 1000 with cycles of 600, a fetching at 2500 takes 2 cycles and moves the beginning
    // to 2200, so the 300 seconds under way aren't lost. A full building had stopped, so it begins
    // now.
    source->since =
        wasFull ? servertime::Seconds() : source->since + static_cast<std::uint64_t>(cycles) * row->GetTime;
    state::Changed();
    flying.emplace_back(id, yield.PKeyItem);
    return eErrorId::Success;
}

void GetReceiveDataC(Twin&, std::uint64_t& id, ReceiveData& data) {
    // Emptied first, so a building that yields nothing gives a blank record.
    data = {};
    const auto* row = RowOf(id);
    const Source* source = row ? Find(id) : nullptr;
    if (!source) return;
    data.pkey = row->Pkey;
    data.level = row->Level;
    // The highest level is the one that no further step starts from.
    data.isMaxLevel = std::ranges::none_of(
        tables::Rows<BuildingListLevel>(),
        [&](const BuildingListLevel& step) { return step.PreBuildingList == row->Pkey; });
    data.buildingName = row->BuildingNameId;
    data.cycleMax = MostCycles(*row);
    data.cycleTime = row->GetTime;
    data.itemPkey = row->GetItemId;
    data.itemCount = row->GetCount;
    data.time = source->since;
    data.nextRefreshTime = servertime::Tomorrow();
    data.todayCount = FetchedToday(*source);
    data.dailyMax = static_cast<std::uint32_t>(std::max(row->DailyMax, 0));
}

TWIN_FUNCTIONS(ProduceManager, Income) {
    twins.Function(
        "GetReceiveCountC",
        +[](Twin&, std::uint64_t& id, std::int32_t& item, std::int32_t& count, std::int32_t& most) {
            const auto* row = RowOf(id);
            item = row ? row->GetItemId : 0;
            count = CountIn(id);
            most = row ? MostCycles(*row) * row->GetCount : 0;
        });
    twins.Function("GetReceiveDataC", &GetReceiveDataC);
    twins.Request("Q_ReceiveIncome", &Fetch, [](Twin& manager, eErrorId result, std::uint64_t) {
        // The list is emptied as it is told, so each yield flies once. After a refusal Fetch has
        // added nothing to it.
        for (const auto& [building, thing] : std::exchange(flying, {}))
            manager.Call("AddFlyProduct", building, thing);
        Granted(result);
        manager.Call("A_ReceiveIncomeCS", std::int32_t{0});
    });
}

}  // namespace

bool IsWaiting(std::uint64_t building) {
    return CountIn(building) > 0;
}

}  // namespace income
