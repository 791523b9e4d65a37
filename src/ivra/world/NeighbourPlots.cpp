/*
 * Lays out the neighbour's field from a fixed list of beds, at most once until the next calendar
 * day begins. Each bed becomes a plot in the shared farm state, sown like any other and then moved
 * back in time to look partly or fully grown.
 */
#include "ivra/world/NeighbourPlots.h"

#include "data/rows/ProductionRows.h"
#include "ivra/core/State.h"
#include "ivra/session/Village.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/Calendar.h"
#include "ivra/time/ServerTime.h"
#include "ivra/world/Plots.h"

namespace plots {
namespace {

/// A row of beds on the field, which has the group 1, from this cell on.
constexpr std::int32_t field = 1, firstX = 4, firstY = 18, inRow = 6;

struct Bed {
    std::int32_t crop = 0;    // row of `FarmProductList`, 0 for none
    std::uint64_t grown = 0;  // percent; 100 is ripe
    bool isWet = false;       // the neighbour has watered it
};
constexpr Bed beds[] = {
    {1, 100}, {1, 100}, {1, 100}, {1, 60, true}, {2, 100}, {2, 5},   //
    {3, 100}, {3, 40},  {3, 5},   {4, 100},      {4, 50},  {4, 10},  //
    {5, 100}, {5, 20},  {},       {6, 30, true}, {7, 5},   {8, 60},  //
};

}  // namespace

void LayNeighbourPlots() {
    Farm& farm = TheFarm();
    const std::uint64_t now = servertime::Now();
    const std::uint64_t nextDay = now + calendar::At(now).toNextDay;
    // The second test lays the beds anew when the stored end lies beyond the next day, as after
    // the clock was set back.
    if (now < farm.laidUntil && farm.laidUntil <= nextDay) return;
    farm.laidUntil = nextDay;
    farm.all.clear();
    for (const Bed& bed : beds) {
        const auto place = static_cast<std::int32_t>(farm.all.size());
        UpdatePlant& plot = farm.all.emplace_back();
        plot.DomainId = village::Farm();
        // The counter runs on from one laying to the next, so new plots don't take over the ids of
        // old ones.
        plot.DomainObjId = firstIdOfNeighbour + farm.made++;
        plot.Pos = {field, static_cast<std::int8_t>(firstX + place % inRow),
                    static_cast<std::int8_t>(firstY + place / inRow), 0};
        plot.status = ePlantState::Format;
        if (bed.crop == 0) continue;
        Sow(plot, bed.crop);
        // Sow has to come first, as it sets the times used here. For a growing time of 1000, 60
        // percent gives 601; 100 percent gives 1001, which puts the finish just before the moment
        // of sowing.
        const std::uint64_t ago = (plot.FinishTime - plot.BeginTime) * bed.grown / 100 + 1;
        plot.BeginTime -= ago;
        plot.FinishTime -= ago;
        if (bed.isWet) plot.PkeyWatering = tables::Find<FarmProductWatering>(1)->Pkey;
    }
    state::Changed();
}

}  // namespace plots
