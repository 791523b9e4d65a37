// The plots. What is to be done on them: `FarmQueue.cpp`.

#include "farm/plots/FarmlandData.h"

#include <cmath>
#include <ranges>

#include "farm/plots/FarmAction.h"
#include "player/PlayerPart.h"
#include "player/PlayerProfile.h"
#include "session/TimeComponent.h"
#include "world/domain/Domain.h"

// Keeps the plots that have been reported, by domain and then by plot id, and answers questions
// about them. Updates overwrite a plot's record, and what asks by cell goes through `FindPlot`,
// which searches the domain's plots. What a plot is ready for is left to `suits` of the matching
// `FarmAction`, judged by server time. The places for maps are worked out from the same records
// when they are asked for.
PLAYER_PART(FarmlandData);

// Changes

void FarmlandData::UpdateFarmData(std::uint64_t domainID, const UpdatePlant& data) {
    // Indexing creates the domain's entry and an empty pointer for an unknown id, so null means
    // that the plot is new.
    auto& plot = _allFarmList[domainID][data.DomainObjId];
    if (!plot) {
        plot = std::make_shared<FarmGrid>();
    } else if (data.status == ePlantState::Grow && plot->fData.status == ePlantState::Grow &&
               data.RemainHavestNum != plot->fData.RemainHavestNum) {
        // This needs the old record, so it comes before the new one is stored. A plot that was
        // growing and still grows, but whose remaining harvests went from 3 to 2, bears again. A
        // plot seen for the first time is never marked here.
        plot->isRepeat = true;
    }
    plot->fData = data;
    plot->UpdateGrid();
    plot->arableProcess();
    plot->plantProcess();
}

void FarmlandData::RemoveFarmData(std::uint64_t domainID, std::uint64_t domainObjID) {
    const auto domain = _allFarmList.find(domainID);
    if (domain == _allFarmList.end()) return;
    // The plot leaves the map before `Release` runs, so nobody who asks meanwhile finds it, while
    // the extracted node still keeps it alive. An unknown id gives an empty node.
    const auto plot = domain->second.extract(domainObjID);
    if (plot) plot.mapped()->Release();
}

void FarmlandData::UpdateTargetFarmPos(std::uint64_t domainID) {
    for (const auto& plot : PlotsOf(domainID) | std::views::values) {
        plot->UpdateGrid();
        plot->UpdatePos();
    }
}

// Questions

const FarmlandData::Plots& FarmlandData::PlotsOf(std::uint64_t domainID) const {
    // One shared empty map lets this return a reference for an unknown domain, without adding an
    // entry as indexing would.
    static const Plots none;
    const auto found = _allFarmList.find(domainID);
    return found == _allFarmList.end() ? none : found->second;
}

// The map is ordered by id, not by cell, so this walks through the domain's plots. The pointer is
// borrowed: don't keep it past an update that may remove the plot.
const FarmGrid* FarmlandData::FindPlot(std::uint64_t domainID, int x, int y) const {
    for (const auto& plot : PlotsOf(domainID) | std::views::values)
        if (plot->X == x && plot->Y == y) return plot.get();
    return nullptr;
}

std::optional<UpdatePlant> FarmlandData::GetTargetFarmData(std::uint64_t domainID, int x, int y) const {
    const FarmGrid* plot = FindPlot(domainID, x, y);
    return plot ? std::optional(plot->fData) : std::nullopt;
}

std::optional<UpdatePlant> FarmlandData::GetTargetFarmData(std::uint64_t domainID,
                                                           std::uint64_t domainObjID) const {
    const Plots& plots = PlotsOf(domainID);
    const auto found = plots.find(domainObjID);
    return found == plots.end() ? std::nullopt : std::optional(found->second->fData);
}

int FarmlandData::getTargetFarmCount(std::uint64_t domainID) const {
    return static_cast<int>(PlotsOf(domainID).size());
}

void FarmlandData::LoopNowFramCrops(const Visit& visit) const {
    if (!visit) return;
    Domain::LoopAllDomains([&](Domain& domain) {
        const Plots plots = PlotsOf(domain._DomainID);  // one may go meanwhile
        // The first false from `visit` ends this domain and is handed on to `LoopAllDomains`. A
        // domain without plots counts as true, so the loop isn't ended by it.
        return std::ranges::all_of(plots, [&](const auto& entry) {
            const FarmGrid& plot = *entry.second;
            return visit(domain, plot.X, plot.Y, plot.fData);
        });
    });
}

// What a plot is ready for

bool FarmlandData::CanFarm(std::uint64_t domainID) {
    return domainID == PlayerData::Of<PlayerProfile>().village.FarmId && Domain::GetDomainByID(domainID);
}

static bool IsPlot(const UpdatePlant& plot) {
    return plot.status != ePlantState::None && plot.status != ePlantState::Remove;
}

bool FarmlandData::isFarm(std::uint64_t domainID, int x, int y) const {
    const FarmGrid* plot = FindPlot(domainID, x, y);
    return plot && IsPlot(plot->fData);
}

bool FarmlandData::Suits(const FarmAction& action, std::uint64_t domainID, int x, int y) const {
    const FarmGrid* plot = FindPlot(domainID, x, y);
    return plot && action.suits(&plot->fData, TimeComponent::GetServerTime());
}

bool FarmlandData::CanSow(std::uint64_t domainID, int x, int y) const {
    // `CanRemoveFarm` asks this as well, so a change here alters both.
    return CanFarm(domainID) && Suits(*FarmAction::Of(FarmActiveType::sowseeds), domainID, x, y);
}
bool FarmlandData::CanReap(std::uint64_t domainID, int x, int y) const {
    return Suits(*FarmAction::Of(FarmActiveType::reap), domainID, x, y);
}
bool FarmlandData::CanWatering(std::uint64_t domainID, int x, int y) const {
    return Suits(*FarmAction::Of(FarmActiveType::watering), domainID, x, y);
}
bool FarmlandData::CanGuestWatering(std::uint64_t domainID, int x, int y) const {
    return Suits(*FarmAction::Of(FarmActiveType::GuestWatering), domainID, x, y);
}
bool FarmlandData::CanGuestHarvest(std::uint64_t domainID, int x, int y) const {
    return Suits(*FarmAction::Of(FarmActiveType::GuestHarvest), domainID, x, y);
}

// Places on the player's farm

/// One for each land block with plots, in their middle.
static std::vector<Vector3> MiddlesOfBlocks(Domain& farm, const FarmlandData::Plots& plots) {
    struct Sum {
        std::uint16_t group;
        int x = 0, y = 0, count = 0;
    };
    std::vector<Sum> sums;
    for (const auto& plot : plots | std::views::values) {
        const auto& [group, x, y, angle] = plot->fData.Pos;
        // Skipped before a sum is made for its block: a block with nothing but removed plots gets
        // no place, and no sum is left with a count of 0 to divide by.
        if (!IsPlot(plot->fData)) continue;
        auto sum = std::ranges::find(sums, group, &Sum::group);
        if (sum == sums.end()) sum = sums.insert(sum, {group});
        sum->x += x;
        sum->y += y;
        ++sum->count;
    }
    std::vector<Vector3> places;
    for (const Sum& sum : sums) {
        const auto middle = [&](int whole) {
            // The average is rounded to a whole cell: 2, 3 and 3 add up to 8, and 8 / 3 = 2.67
            // gives 3.
            return static_cast<std::int32_t>(std::nearbyint(static_cast<double>(whole) / sum.count));
        };
        // The sums are in the block's own coordinates, so the middle has to be turned into a cell
        // of the domain before it can become a position.
        const GridPosition cell =
            Domain::LocalToGlobalTransformC::Ask<1>(&farm, std::int32_t{sum.group},
                                                    GridTransform{{middle(sum.x), middle(sum.y)}, 0}, 1, 1)
                .pos;
        places.push_back(farm.GridToPos(cell.x, cell.y));
    }
    return places;
}

std::vector<Vector3> FarmlandData::GetFarmForMiniMap(bool needBlock) const {
    Domain* farm = Domain::GetMyDomain();
    if (!farm) return {};
    const Plots& plots = PlotsOf(farm->_DomainID);
    if (needBlock) return MiddlesOfBlocks(*farm, plots);
    std::vector<Vector3> places;
    for (const auto& plot : plots | std::views::values)
        if (IsPlot(plot->fData)) places.push_back(farm->GridToPos(plot->X, plot->Y));
    return places;
}

std::vector<Vector3> FarmlandData::GetHarvestCrop(std::int32_t pkey) const {
    Domain* farm = Domain::GetMyDomain();
    if (!farm) return {};
    // Read once, so that all plots are judged by the same moment.
    const std::uint64_t now = TimeComponent::GetServerTime();
    std::vector<Vector3> places;
    for (const auto& plot : PlotsOf(farm->_DomainID) | std::views::values)
        if (plot->fData.IsRipe(now) && (pkey == 0 || plot->fData.PKeyPlant == pkey))
            places.push_back(farm->GridToPos(plot->X, plot->Y, true));
    return places;
}
