// What the player does on plots, at home and as a guest.

#include <algorithm>
#include <map>

#include "data/rows/BuildingsRows.h"
#include "data/rows/ProductionRows.h"
#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/State.h"
#include "ivra/core/Twins.h"
#include "ivra/farm/SpeedUp.h"
#include "ivra/player/Deeds.h"
#include "ivra/player/Profile.h"
#include "ivra/player/Progress.h"
#include "ivra/player/people/Help.h"
#include "ivra/player/things/Drops.h"
#include "ivra/player/things/Items.h"
#include "ivra/player/things/Money.h"
#include "ivra/session/Village.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "ivra/world/Domain.h"
#include "ivra/world/Plots.h"
#include "ivra/world/TellAgain.h"

namespace {

using PlantRecords::A_Harvest;
using Protocol::eErrorId;
using Protocol::eHelpActionType;
using Protocol::eQuestCondition;

// The first domain that has a farm, or null while there is none. Callers have to check for null.
const Domain* FarmDomain() {
    const auto found = std::ranges::find_if(Domain::all, [](const Domain* one) { return one->Farm() != 0; });
    return found == Domain::all.end() ? nullptr : *found;
}

/// Before the answer to the request.
void Tell(const UpdatePlant& plot) {
    state::Changed();
    // The plot is copied into the closure, because the list may grow or lose entries before this
    // runs, and RemoveFormated sends one that is already gone from it.
    library::Later([plot] {
        const Domain* domain = FarmDomain();
        // Looked up only now, since the farm may have changed or the connection ended in between.
        // The update is then dropped.
        if (!domain || domain->Farm() != plot.DomainId || !network::IsConnected()) return;
        domain->Call("UpdatePlant", plot);
    });
}

/// Null for a plot that isn't on this farm.
UpdatePlant* Find(std::uint64_t id) {
    // The pointer leads into the list itself, so it holds only until a plot is added or erased.
    auto& all = plots::TheFarm().all;
    const auto found = std::ranges::find(all, id, &UpdatePlant::DomainObjId);
    return found == all.end() ? nullptr : &*found;
}

// New ones, and their end

/// That the land there asks for.
std::int32_t ToolLevelOn(const Domain& domain, GridPosition cell) {
    // Goes from the cell to its block and from there to the block's row. Where either is missing,
    // any tool will do.
    const auto found = std::ranges::find(domain.blocks, domain.BlockAt(cell), &land::Block::index);
    const auto* row = found == domain.blocks.end() ? nullptr : tables::Find<DomainBlockList>(found->pkey);
    return row ? row->ToolLimited : 0;
}

// All refusals come before the first change, so a refused plot leaves neither an entry in the list
// nor a used number.
eErrorId Format(Twin&, std::uint64_t farm, std::int32_t x, std::int32_t y) {
    const Domain* domain = FarmDomain();
    if (!domain || domain->Farm() != farm) return eErrorId::Plant_NoDomain;
    if (!village::IsHome()) return eErrorId::Plant_PlayerNotOwner;
    // The request names a cell of the domain, but the plot keeps the local place that is worked
    // out from the blocks. Without such a place nothing can be ploughed there.
    const auto place = land::ToLocal(domain->blocks, {1, 1, 0, {x, y}});
    if (!place || !domain->IsFree({x, y})) return eErrorId::Plant_DomainSpace;
    constexpr std::int32_t plough = 26000001;
    if (tools::Level(plough) < ToolLevelOn(*domain, {x, y}))
        return eErrorId::Plant_Q_Format_ToolLevelNotEnough;
    const auto* level = tables::Find<LevelList>(static_cast<std::int32_t>(TheProfile().data.Level));
    if (!level) return eErrorId::Plant_GetLevelListFail;
    // With 6 for the level and 2 from the buff, the eighth plot can still be made and the ninth is
    // refused.
    if (plots::Count() >=
        level->LevelFarmNumber + buffs::Value(static_cast<std::int32_t>(eBuffType::Buff_FarmCountLimit)))
        return eErrorId::Plant_FarmCountReachMax;

    plots::Farm& own = plots::TheFarm();
    UpdatePlant plot;
    plot.DomainId = farm;
    // The counter isn't lowered when a plot is removed, so a number doesn't come back. The length
    // of the list would give the same one twice.
    plot.DomainObjId = plots::firstId + own.made++;
    plot.Pos = *place;
    plot.status = ePlantState::Format;
    own.all.push_back(plot);
    Tell(plot);
    deeds::Did(eQuestCondition::Format);
    return eErrorId::Success;
}

eErrorId RemoveFormated(Twin&, std::uint64_t id) {
    const UpdatePlant* plot = Find(id);
    if (!plot) return eErrorId::VillagePlantingQ_RemoveFormated_DomainObjNotFound;
    if (!village::IsHome()) return eErrorId::VillagePlantingQ_RemoveFormated_PlayerNotOwner;
    // Only bare ploughed land can be removed; a plot with a plant on it is refused.
    if (plot->status != ePlantState::Format) return eErrorId::VillagePlantingQ_RemoveFormated_NotFormated;
    // Copied before the erasing, after which the pointer no longer leads to this plot. The copy
    // tells the game that it is gone.
    UpdatePlant gone = *plot;
    gone.status = ePlantState::Remove;
    std::erase_if(plots::TheFarm().all, [&](const auto& one) { return one.DomainObjId == id; });
    Tell(gone);
    return eErrorId::Success;
}

// Growing

eErrorId Plant(Twin&, std::uint64_t id, std::uint32_t crop) {
    UpdatePlant* plot = Find(id);
    if (!plot) return eErrorId::Plant_DomainObjNotFound;
    if (!village::IsHome()) return eErrorId::Plant_PlayerNotOwner;
    const auto* row = tables::Find<FarmProductList>(static_cast<std::int32_t>(crop));
    // An unknown crop and a plot that isn't bare get the same answer.
    if (!row || plot->status != ePlantState::Format) return eErrorId::Plant_InvalidPlantType;
    if (static_cast<std::int32_t>(TheProfile().data.Level) < row->LevelLimit)
        return eErrorId::Plant_Q_Planting_PlayerLevelNotEnough;
    // The seed is taken as the last check, so no refusal costs one and nothing after it can fail.
    if (!items::Take(row->GrowItem, 1)) return eErrorId::PlayerItem_NotEnough;
    plots::Sow(*plot, row->Pkey);
    Tell(*plot);
    // Deeds are told the item that will be harvested, not the seed that was used.
    deeds::Did(eQuestCondition::Planting, row->HarvestItem);
    return eErrorId::Success;
}

/// Uses up the item and brings the harvest nearer.
eErrorId PourOn(UpdatePlant& plot, std::uint32_t watering) {
    const auto* row = tables::Find<FarmProductWatering>(static_cast<std::int32_t>(watering));
    if (!row) return eErrorId::VillagePlantingQWatering_GetWateringDataFail;
    if (!items::Take(row->Cost, 1)) return eErrorId::PlayerItem_NotEnough;
    // The factor of 1000 brings the row's number to the unit of the finish time. A negative one
    // saves nothing.
    const auto saved = static_cast<std::uint64_t>(std::max(row->Drduce, 0)) * 1000;
    // The times are unsigned, so the inner bound keeps the subtraction from wrapping round, and
    // the outer one keeps the finish from falling before the beginning. From 1000000 to 1600000, a
    // row of 120 moves the finish to 1480000; one of 900 would reach 700000 and is held at
    // 1000000.
    plot.FinishTime = std::max(plot.FinishTime - std::min(saved, plot.FinishTime), plot.BeginTime);
    deeds::Did(eQuestCondition::Watering);
    return eErrorId::Success;
}

eErrorId Water(Twin&, std::uint64_t id, std::uint32_t watering) {
    UpdatePlant* plot = Find(id);
    if (!plot) return eErrorId::VillagePlantingQWatering_DomainObjNotFound;
    if (!village::IsHome()) return eErrorId::VillagePlantingQWatering_PlayerNotOwner;
    if (!plot->IsGrowing(servertime::Now())) return eErrorId::VillagePlantingQWatering_NotInGrowing;
    // The owner's watering and the guest's are marked in different fields, so a plot can have one
    // of each.
    if (plot->PkeyWatering != 0) return eErrorId::VillagePlantingQWatering_AlreadyWatering;
    const eErrorId result = PourOn(*plot, watering);
    if (result != eErrorId::Success) return result;
    // The row is sure to be there, as PourOn has just found it. The mark is set only after
    // success, so a failed try can be repeated.
    plot->PkeyWatering = tables::Find<FarmProductWatering>(static_cast<std::int32_t>(watering))->Pkey;
    Tell(*plot);
    return result;
}

eErrorId WaterAsGuest(Twin&, std::uint64_t id, std::uint32_t watering) {
    UpdatePlant* plot = Find(id);
    if (!plot) return eErrorId::VillagePlantingQWatering_DomainObjNotFound;
    if (village::IsHome()) return eErrorId::VillagePlantingQWatering_PlayerNotGuest;
    if (!plot->IsGrowing(servertime::Now())) return eErrorId::VillagePlantingQWatering_NotInGrowing;
    if (plot->WateringGuestId != 0) return eErrorId::VillagePlantingQWatering_AlreadyWatering;
    // Checked before PourOn uses up the item; the help itself is given only once the plot has been
    // watered.
    if (help::Left(eHelpActionType::Watering) == 0) return eErrorId::Friendship_HelpNum;
    const eErrorId result = PourOn(*plot, watering);
    if (result != eErrorId::Success) return result;
    plot->WateringGuestId = TheProfile().data.PlayerId;
    Tell(*plot);
    help::Give(eHelpActionType::Watering);
    return result;
}

eErrorId SpeedUp(Twin&, std::uint64_t id) {
    UpdatePlant* plot = Find(id);
    if (!plot) return eErrorId::Plant_Q_SpeedUp_DomainObjNotFound;
    if (!village::IsHome()) return eErrorId::Plant_Q_SpeedUp_PlayerNotOwner;
    // Read once, so that the check, the price and the new finish all go by the same moment.
    const std::uint64_t now = servertime::Now();
    if (!plot->IsGrowing(now)) return eErrorId::Plant_Q_SpeedUp_PriceIsZero;
    if (!money::Pay(Protocol::eCurrencyType::Cash, SpeedUpCost(plot->FinishTime - now)))
        return eErrorId::PlayerCurrency_NotEnough;
    // The plant stays in its growing state. Reap goes by the finish time, which has now come, so
    // it can be harvested at once.
    plot->FinishTime = now;
    Tell(*plot);
    return eErrorId::Success;
}

// Harvest

std::map<std::uint64_t, A_Harvest> harvests;  // by plot, until the answer tells

/// The plot is free again, or the plant bears once more.
void ClearAway(UpdatePlant& plot) {
    // With 3 harvests remaining, 2 are left and the plant is sown again; with 1 or 0 the plot
    // becomes bare and the number stays at 0.
    const std::int32_t left = plot.RemainHavestNum - 1;
    if (left > 0)
        plots::Sow(plot, plot.PKeyPlant);
    else
        plot.status = ePlantState::Format;
    // Written after Sow, so that the lowered number stands whatever Sow has put there.
    plot.RemainHavestNum = std::max(left, 0);
    // Lets the owner water the next growth again.
    plot.PkeyWatering = 0;
}

/// Whoever reaps has what is there. What guests reap stays for the owner.
eErrorId Gather(UpdatePlant& plot) {
    const auto* row = tables::Find<FarmProductList>(plot.PKeyPlant);
    if (!row) return eErrorId::VillagePlantingQ_Harvest_GetPlantDataFail;
    // Drawn before the check for room, since the seeds need room as well. After a refusal the next
    // try draws anew.
    const DropList* seeds = drops::Draw(row->SeedDropGroup);
    std::vector<ItemData> things{{row->HarvestItem, static_cast<std::uint16_t>(row->HarvestNum)}};
    // From here on, seeds that aren't null mean that there is a second entry in the list, which
    // the bonus below relies on.
    if (seeds && seeds->DropItemId == 0) seeds = nullptr;  // often there is nothing
    if (seeds) things.push_back({seeds->DropItemId, static_cast<std::uint16_t>(seeds->DropCount)});
    if (!items::HaveRoom(things)) return eErrorId::PlayerItem_Full;
    // The last thing that can fail: a guest with a full bag pays no action points, and one who
    // can't pay gets no items.
    if (!village::IsHome() && !actionpoints::Pay(row->ConsumeAp)) return eErrorId::Friendship_NoActionPt;

    items::Add(things);
    const auto experience = static_cast<std::uint32_t>(std::max(row->GetXp, 0));
    AddPlayerExp(experience);
    professions::AddExp(static_cast<std::int32_t>(Protocol::eProfessionType::Farming), 1);
    const ItemData bonus = seeds ? things[1] : ItemData();
    // The request returns only an error code, so the details wait here for the answer that
    // follows.
    harvests[plot.DomainObjId] = {eErrorId::Success, plot.DomainObjId, things[0].PKeyItem, things[0].Num,
                                  experience,        bonus.PKeyItem,   bonus.Num};

    // After a guest the plant stays ripe, so the owner can still reap it in full.
    if (village::IsHome()) ClearAway(plot);
    deeds::Did(eQuestCondition::Harvest, row->HarvestItem);
    deeds::Did(eQuestCondition::HarvestItem, row->HarvestItem, row->HarvestNum);
    return eErrorId::Success;
}

eErrorId Reap(std::uint64_t id, bool asGuest) {
    UpdatePlant* plot = Find(id);
    if (!plot) return eErrorId::VillagePlantingQ_Harvest_DomainObjNotFound;
    // Both true means a guest's request made at home, both false an owner's request made
    // elsewhere. Either is refused with its own error.
    if (village::IsHome() == asGuest)
        return asGuest ? eErrorId::VillagePlantingQ_Harvest_PlayerNotGuest
                       : eErrorId::VillagePlantingQ_Harvest_PlayerNotOwner;
    if (plot->status != ePlantState::Grow) return eErrorId::VillagePlantingQ_Harvest_StateCheckFail;
    if (plot->FinishTime > servertime::Now()) return eErrorId::VillagePlantingQ_Harvest_FinishTimeCheckFail;
    // Once one guest has reaped, the mark keeps out further guests but not the owner.
    if (asGuest && plot->HarvestGuestId != 0) return eErrorId::VillagePlantingQ_Harvest_AlreadyHarvest;
    if (asGuest && help::Left(eHelpActionType::Harvest) == 0) return eErrorId::Friendship_HelpNum;
    const eErrorId result = Gather(*plot);
    if (result != eErrorId::Success) return result;
    if (asGuest) {
        plot->HarvestGuestId = TheProfile().data.PlayerId;
        help::Give(eHelpActionType::Harvest);
    }
    // Told after the marks are set, because the update carries a copy of the plot as it is now.
    Tell(*plot);
    return result;
}

TWIN_FUNCTIONS(World, Plots) {
    twins.Request("Q_Format", &Format,
                  [](Twin& world, eErrorId result, auto, std::int32_t x, std::int32_t y) {
                      // The answer names no plot, only the cell. The new plot itself comes with
                      // the update that Format has queued.
                      world.Call("PassFarm_A_FormatCS", result, std::uint64_t{0},
                                 static_cast<std::uint8_t>(x), static_cast<std::uint8_t>(y));
                  });
    const auto tell = [](const char* method) {
        return [method](Twin& world, eErrorId result, std::uint64_t plot, auto...) {
            // After success the update is already on its way through Tell. After a refusal nothing
            // has changed, so the plot is told again to set the game right.
            if (result != eErrorId::Success) TellAgain(plot);
            world.Call(method, result, plot);
        };
    };
    twins.Request("Q_Planting", &Plant, tell("PassFarm_A_PlantingCS"));
    twins.Request("Q_Watering", &Water, tell("PassFarm_A_WateringCS"));
    twins.Request("Q_GuestWatering", &WaterAsGuest, tell("PassFarm_A_GuestWateringCS"));
    twins.Request("Q_RemoveFormated", &RemoveFormated, tell("PassFarm_A_RemoveFormatedCS"));
    const auto tellHarvest = [](const char* method) {
        return [method](Twin& world, eErrorId result, std::uint64_t plot) {
            // Taken out of the map whatever the result, so a harvest is told once and an old one
            // can't turn up in a later answer.
            const auto harvest = harvests.extract(plot);
            const bool isDone = result == eErrorId::Success && harvest;
            if (!isDone) TellAgain(plot);
            // A refusal carries only the error and the plot, without items or experience.
            world.Call(method, isDone ? harvest.mapped() : A_Harvest{result, plot});
        };
    };
    // The plus turns the lambda into a plain function pointer, the same kind of thing that the
    // other requests pass.
    twins.Request(
        "Q_Harvest", +[](Twin&, std::uint64_t plot) { return Reap(plot, false); },
        tellHarvest("PassFarm_A_HarvestCS"));
    twins.Request(
        "Q_GuestHarvest", +[](Twin&, std::uint64_t plot) { return Reap(plot, true); },
        tellHarvest("PassFarm_A_GuestHarvestCS"));
    twins.Request("Q_SpeedUp_Farm", &SpeedUp, [](Twin& world, eErrorId result, std::uint64_t plot) {
        if (result != eErrorId::Success) TellAgain(plot);
        world.Call("PassFarm_A_SpeedUpCS", plot, result, std::uint32_t{0});
    });
}

}  // namespace
