/*
 * Holds a table with one row for each kind of work on plots and finds rows by tool or by action. A
 * row joins the tests for whether a plot suits and whether the work is still due with the motions
 * to play and the function that sends the request to `World`. The tests can be given a null plot.
 * Of the request functions only `Format` can, so the others must be called only after their row's
 * test has passed.
 */
#include "farm/plots/FarmAction.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/rows/ProductionRows.h"
#include "farm/plots/FarmlandData.h"
#include "world/World.h"

using Protocol::eHelpActionType;

namespace {

// The only test here that passes without a plot, which is why it belongs to the row with `Format`.
bool IsNew(const UpdatePlant* plot, std::uint64_t) {
    return !plot || plot->status == ePlantState::None;
}
bool IsEmpty(const UpdatePlant* plot, std::uint64_t) {
    return plot && plot->status == ePlantState::Format;
}
bool IsRipe(const UpdatePlant* plot, std::uint64_t now) {
    return plot && plot->IsRipe(now);
}
// Stands only in the harvest row, the one row whose two tests differ: `IsRipe` decides on
// queueing, this on whether it is still due. A finish time of 5000 passes at 5000 but not at 4999.
bool IsRipeNow(const UpdatePlant* plot, std::uint64_t now) {
    return plot && plot->status == ePlantState::Grow && plot->FinishTime <= now;
}
bool IsDry(const UpdatePlant* plot, std::uint64_t now) {
    return plot && plot->IsGrowing(now) && plot->PkeyWatering == 0;
}
// Reads another field than `IsDry`, so a plot with a `PkeyWatering` can still pass for a guest.
bool IsGuestDry(const UpdatePlant* plot, std::uint64_t now) {
    return plot && plot->IsGrowing(now) && plot->WateringGuestId == 0;
}
// Once `HarvestGuestId` is set the plot no longer passes, even while it is ripe.
bool IsGuestRipe(const UpdatePlant* plot, std::uint64_t now) {
    return plot && plot->IsRipe(now) && plot->HarvestGuestId == 0;
}

void Format(const FarmPreData& wanted, std::uint64_t domain, const UpdatePlant*) {
    World::Q_Format::Do(World::Instance(), domain, wanted.x, wanted.y);
}
// The unused parameters are there so that each instance fits `FarmAction::ask`. `plot` must not be
// null.
template <class Request>
void OnPlot(const FarmPreData&, std::uint64_t, const UpdatePlant* plot) {
    Request::Do(World::Instance(), plot->DomainObjId);
}
template <class Request>
void WithProduct(const FarmPreData& wanted, std::uint64_t, const UpdatePlant* plot) {
    Request::Do(World::Instance(), plot->DomainObjId, wanted.ProdectID);
}

constexpr auto noHelp = eHelpActionType::None;

// Rows of `MotionList`
constexpr std::int32_t reclamationFarmAction = 27000005, wateringFarmAction = 27000006,
                       LoopReclamationFarmAction = 27000009, LoopSowSeedFarmAction = 27000010,
                       LoopWateringFarmAction = 27000011, LoopReapFarmAction = 27000012;

// clang-format off
const FarmAction actions[] = {
    {ToolFuncType::format, FarmActiveType::reclamation, false, &IsNew, &IsNew, false, 0, noHelp,
     1748026, reclamationFarmAction, LoopReclamationFarmAction, &Format},
    {ToolFuncType::planting, FarmActiveType::sowseeds, false, &IsEmpty, &IsEmpty, false, 1, noHelp,
     1748027, 0, LoopSowSeedFarmAction, &WithProduct<World::Q_Planting>},
    {ToolFuncType::harvest, FarmActiveType::reap, false, &IsRipe, &IsRipeNow, true, 0, noHelp,
     1748028, 0, LoopReapFarmAction, &OnPlot<World::Q_Harvest>},
    {ToolFuncType::watering, FarmActiveType::watering, false, &IsDry, &IsDry, false, 2, eHelpActionType::Watering,
     1748029, wateringFarmAction, LoopWateringFarmAction, &WithProduct<World::Q_Watering>},
    {ToolFuncType::removeFormated, FarmActiveType::RemoveFarm, false, &IsEmpty, &IsEmpty, true, 0, noHelp,
     1748030, reclamationFarmAction, LoopReclamationFarmAction, &OnPlot<World::Q_RemoveFormated>},
    {ToolFuncType::guestHarvest, FarmActiveType::GuestHarvest, true, &IsGuestRipe, &IsGuestRipe, true, 0, eHelpActionType::Harvest,
     1748028, 0, LoopReapFarmAction, &OnPlot<World::Q_GuestHarvest>},
    {ToolFuncType::guestWatering, FarmActiveType::GuestWatering, true, &IsGuestDry, &IsGuestDry, false, 2, eHelpActionType::Watering,
     1748029, wateringFarmAction, LoopWateringFarmAction, &WithProduct<World::Q_GuestWatering>},
};
// clang-format on

template <class Field, class Value>
const FarmAction* Find(Field field, Value value) {
    // `field` points to a member and picks what is compared, so one search serves both tools and
    // actions. The first match counts.
    const auto* found = std::ranges::find(actions, value, field);
    return found == std::end(actions) ? nullptr : found;
}

}  // namespace

const FarmAction* FarmAction::Of(ToolFuncType tool) {
    return Find(&FarmAction::tool, tool);
}
const FarmAction* FarmAction::Of(FarmActiveType action) {
    return Find(&FarmAction::action, action);
}

// Only sowing is told apart; any other action is looked up as a watering. Ask only for actions
// whose row has `usesFrom` above 0, which are sowing and the two waterings.
std::int32_t FarmAction::ItemFor(FarmActiveType action, std::uint32_t productID) {
    if (action == FarmActiveType::sowseeds) {
        const auto crop = GameDataManager::GetData<FarmProductList>(productID, Key::Full);
        return crop ? crop->GrowItem : 0;
    }
    const auto watering = GameDataManager::GetData<FarmProductWatering>(productID, Key::Any);
    return watering ? watering->Cost : 0;
}

std::int32_t FarmAction::MotionOn(const FarmPreData& wanted, const UpdatePlant* plot) const {
    // A motion fixed in the row goes first, such as 27000006 for watering. With 0 the crop
    // decides: for sowing the one in `wanted`, as the plot isn't sown yet, otherwise the one that
    // stands on the plot.
    if (motion != 0) return motion;
    const bool sows = action == FarmActiveType::sowseeds;
    const auto key = sows ? static_cast<std::int32_t>(wanted.ProdectID) : plot ? plot->PKeyPlant : 0;
    const auto crop = GameDataManager::GetData<FarmProductList>(key, Key::Full);
    if (!crop) return 0;
    return sows ? crop->PalyerCultivate : crop->PalyerHarvest;
}
