/*
 * Keeps the plots of farms in one map by their owner's id, saves it as the state part "plots" and
 * tells the client about plots with UpdatePlant. TheFarm and IsAt go by the village that the
 * player is in, while Count, SeedsOn and Clear go by the player's own id wherever they are.
 * Looking up an owner without an entry makes an empty farm.
 */
#include "ivra/world/Plots.h"

#include <algorithm>
#include <map>

#include "data/rows/BuildingsRows.h"
#include "data/rows/ProductionRows.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/player/Profile.h"
#include "ivra/session/Village.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "ivra/world/Domain.h"
#include "ivra/world/others/OthersVillages.h"

namespace plots {
namespace {

std::map<std::uint32_t, Farm> farms;

const state::Part keptPlots(
    "plots",
    [] {
        Json all = Json::array();
        for (const auto& [host, farm] : farms)
            all.push_back({{"host", host},
                           {"made", farm.made},
                           {"laidUntil", farm.laidUntil},
                           {"plots", ToJson(farm.all)}});
        return all;
    },
    [](const Json& json) {
        // What is loaded replaces the farms in memory, so none of an earlier state stays among
        // them.
        farms.clear();
        for (const Json& one : json) {
            std::uint32_t host = 0;
            FromJson(one, "host", host);
            Farm& farm = farms[host];
            FromJson(one, "made", farm.made);
            FromJson(one, "laidUntil", farm.laidUntil);
            FromJson(one, "plots", farm.all);
            servertime::MoveAlong(farm.laidUntil);
            for (UpdatePlant& plot : farm.all)
                servertime::MoveAlong(plot.BeginTime, plot.FinishTime);
        }
    });

// A plot names its block by group. Blocks whose key isn't in the table don't count.
bool IsLaid(const Domain& domain, std::int32_t group) {
    return std::ranges::any_of(domain.blocks, [&](const land::Block& block) {
        const auto* row = tables::Find<DomainBlockList>(block.pkey);
        return row && row->GroupId == group;
    });
}

}  // namespace

Farm& TheFarm() {
    return farms[village::Host()];
}

std::int32_t Count() {
    return static_cast<std::int32_t>(farms[TheProfile().data.PlayerId].all.size());
}

bool IsAt(const Domain& domain, GridPosition cell) {
    if (domain.Farm() == 0 || TheFarm().all.empty()) return false;
    // Plots are kept by block group and the place within it, so the cell is converted before it is
    // compared. Where that gives no place, there is no plot either.
    const auto place = land::ToLocal(domain.blocks, {1, 1, 0, cell});
    return place && std::ranges::any_of(TheFarm().all, [&](const UpdatePlant& plot) {
               return plot.Pos.Group == place->Group && plot.Pos.X == place->X && plot.Pos.Y == place->Y;
           });
}

void Announce(const Domain& domain) {
    if (domain.Farm() == 0) return;
    // Before the loop, so that whatever this adds to the farms is sent as well.
    if (!village::IsHome()) others::LayPlots();
    for (const auto& [host, farm] : farms) {
        // A copy: Remove is meant for the client alone, and the kept plot must not lose its real
        // status. Plots of other farms, or on blocks that aren't laid here, go out as Remove too,
        // so the client drops them.
        for (UpdatePlant plot : farm.all) {
            if (plot.DomainId != domain.Farm() || !IsLaid(domain, plot.Pos.Group))
                plot.status = ePlantState::Remove;
            domain.Call("UpdatePlant", plot);
        }
    }
}

std::vector<ItemData> SeedsOn(const Which& which) {
    std::vector<ItemData> seeds;
    for (const UpdatePlant& plot : farms[TheProfile().data.PlayerId].all) {
        const auto* row = tables::Find<FarmProductList>(plot.PKeyPlant);
        if (plot.status != ePlantState::Grow || !row || !which(plot)) continue;
        // Counts the plots by item, in the order in which items first turn up: plots that give
        // items 5, 7 and 5 become {5, 2} and {7, 1}.
        const auto same = std::ranges::find(seeds, row->GrowItem, &ItemData::PKeyItem);
        if (same == seeds.end())
            seeds.push_back({row->GrowItem, 1});
        else
            ++same->Num;
    }
    return seeds;
}

void Clear(const Which& which) {
    auto& all = farms[TheProfile().data.PlayerId].all;
    // The client is told from copies while the plots still exist; they are erased afterwards. So
    // the predicate is asked twice about a plot and has to answer alike both times.
    for (UpdatePlant plot : all) {
        if (!which(plot)) continue;
        plot.status = ePlantState::Remove;
        for (const Domain* domain : Domain::all)
            if (domain->Farm() == plot.DomainId) domain->Call("UpdatePlant", plot);
    }
    std::erase_if(all, which);
    state::Changed();
}

void ForgetOthers() {
    std::erase_if(farms, [](const auto& farm) {
        const std::uint64_t until = farm.second.laidUntil;
        // The farm of the present village stays even when its time is over, since erasing it would
        // leave references from TheFarm dangling. A laidUntil of 0 means that the farm doesn't run
        // out.
        return farm.first != village::Host() && until != 0 && until < servertime::Now();
    });
}

void Sow(UpdatePlant& plot, std::int32_t crop) {
    const auto* row = tables::Find<FarmProductList>(crop);
    // Returns before the first change, so an unknown crop leaves the plot as it was.
    if (!row) return;
    plot.PKeyPlant = row->Pkey;
    plot.status = ePlantState::Grow;
    plot.BeginTime = servertime::Now();
    // A RipeTime of 90 puts the finish 90,000 after the beginning. The negative is cut to 0 before
    // the cast, which would make a huge number of it, and the cast comes before the product, so
    // that this can't overflow 32 bits.
    plot.FinishTime = plot.BeginTime + static_cast<std::uint64_t>(std::max(row->RipeTime, 0)) * 1000;
    plot.PkeyWatering = 0;
    plot.WateringGuestId = plot.HarvestGuestId = 0;
    plot.RemainHavestNum = std::max(row->Harvest, 1);
}

}  // namespace plots
