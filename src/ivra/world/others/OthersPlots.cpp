// What grows on the farms of the invented players.

#include <algorithm>
#include <span>

#include "data/rows/BuildingsRows.h"
#include "data/rows/ProductionRows.h"
#include "ivra/core/Library.h"
#include "ivra/core/State.h"
#include "ivra/session/Village.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/Calendar.h"
#include "ivra/time/ServerTime.h"
#include "ivra/world/Plots.h"
#include "ivra/world/others/OthersLayouts.h"
#include "ivra/world/others/OthersVillages.h"

namespace {

struct Bed {
    std::int32_t crop = 0;    // row of `FarmProductList`, 0 for none
    std::uint64_t grown = 0;  // percent; 100 is ripe
    bool isWet = false;       // the owner has watered it
};
/// Over and over again on larger farms.
constexpr Bed beds[] = {
    {1, 100}, {1, 100}, {1, 100}, {1, 60, true}, {2, 100}, {2, 5},   //
    {3, 100}, {3, 40},  {3, 5},   {4, 100},      {4, 50},  {4, 10},  //
    {5, 100}, {5, 20},  {},       {6, 30, true}, {7, 5},   {8, 60},  //
};
// Plots to a row: place 8 lies two cells along in the second row.
constexpr std::int32_t inRow = 6;

/// What an owner of that level may sow; in place of the rest something that opened earlier.
std::int32_t CropFor(std::int32_t crop, std::uint32_t level) {
    // A crop that is missing from the table or opens later is halved until one fits: 7 becomes 3,
    // then 1. Crop 1 is taken without a look at its level, which ends the search.
    const auto* row = tables::Find<FarmProductList>(crop);
    return crop <= 1 || (row && std::cmp_less_equal(row->LevelLimit, level)) ? crop
                                                                             : CropFor(crop / 2, level);
}

}  // namespace

void others::LayPlots() {
    plots::Farm& farm = plots::TheFarm();
    const std::uint64_t now = servertime::Now();
    const std::uint64_t nextDay = now + calendar::At(now).toNextDay;
    // What was laid stays until the day ends. An end later than the next change of day can only
    // come from a clock that has gone back since, and then the farm is laid anew.
    if (now < farm.laidUntil && farm.laidUntil <= nextDay) return;
    plots::ForgetOthers();
    farm.laidUntil = nextDay;
    farm.all.clear();
    const people::Person owner = people::Of(village::Host());
    const GridPosition first = LayoutOf(owner.village).plots;
    const auto* level = tables::Find<LevelList>(static_cast<std::int32_t>(owner.level));
    const auto* water = tables::Find<FarmProductWatering>(1);
    if (!water) library::Write(library::LogLevel::Error, "FarmProductWatering has no row 1");
    // Without a row for the level the farm stays empty until the next day.
    for (std::int32_t place = 0; level && place < level->LevelFarmNumber; ++place) {
        // There are 18 beds, so place 18 gets the first one again.
        const Bed& bed = beds[static_cast<std::size_t>(place) % std::size(beds)];
        UpdatePlant& plot = farm.all.emplace_back();
        plot.DomainId = village::Farm();
        // The count runs on from one laying to the next, so plots laid anew don't take up earlier
        // numbers.
        plot.DomainObjId = plots::IdOfOthers(owner.id, farm.made++);
        plot.Pos = {Field, static_cast<std::int8_t>(first.x + place % inRow),
                    static_cast<std::int8_t>(first.y + place / inRow), 0};
        plot.status = ePlantState::Format;
        // An empty bed still is a plot, only with nothing sown.
        if (bed.crop == 0) continue;
        plots::Sow(plot, CropFor(bed.crop, owner.level));
        // Needs the times of the crop really sown, so it comes after Sow. Of a growth of 600, 60
        // percent gives 361; 100 percent gives 601, one more than the whole, so that the crop is
        // past its finish.
        const std::uint64_t ago = (plot.FinishTime - plot.BeginTime) * bed.grown / 100 + 1;
        // Both times move by the same amount, which keeps the length of the growth.
        plot.BeginTime -= ago;
        plot.FinishTime -= ago;
        if (bed.isWet && water) plot.PkeyWatering = water->Pkey;
    }
    state::Changed();
}
