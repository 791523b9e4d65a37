/*
 * Keeps the player's building records in one State, saved and restored under "buildings", and
 * answers questions about them. Here() chooses between the player's own list and a copy of the
 * host's, and what concerns the land underfoot (At, Announce, PlaceAgain) goes through it, while
 * Find, Hasten and Store work on the player's own list. A building's cells come from its table
 * rows by SizeOf and are then put on the domain by CellsOf. A construction goes from Creating to
 * Done in the update at the end, and SetStatus passes the change on to the client.
 */
#include "ivra/world/Buildings.h"

#include <algorithm>
#include <vector>

#include "data/rows/BuildingsRows.h"
#include "ivra/core/Library.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/session/Village.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "ivra/world/BuildingState.h"
#include "ivra/world/Domain.h"
#include "ivra/world/others/OthersVillages.h"

namespace buildings {

// Made at the first call, so static objects of other files may use it whatever order they are
// initialised in.
State& TheState() {
    static State state;
    return state;
}

namespace {

UpdateBuilding Standing(std::uint64_t id, std::int32_t key, sDomainPosition place) {
    UpdateBuilding building;
    building.DomainObjectId = id;
    building.PKeyBuilding = key;
    building.Position = place;
    building.Status = InUse;
    return building;
}

constexpr std::int32_t barn = 40000501, orderBoard = 40000801;
constexpr sDomainPosition onField{1, 4, 29, 0}, inHamlet{3, 14, 5, 0};

/// What every village begins with.
void Begin(State& state) {
    // The braces are evaluated from left to right: from a lastId of 1000 the barn gets 1001 and
    // the order board 1002.
    state.all = {Standing(++state.lastId, barn, onField), Standing(++state.lastId, orderBoard, inHamlet)};
}

const state::Part keptBuildings(
    "buildings",
    [] {
        const State& state = TheState();
        return Json{{"lastId", state.lastId}, {"looks", state.looks}, {"all", ToJson(state.all)}};
    },
    [](const Json& json) {
        // Reset first, so that nothing of the state before remains when a save is loaded, and
        // lastId counts from 1000 again for a new village.
        State& state = TheState() = {};
        if (!json.is_object()) return Begin(state);
        FromJson(json, "lastId", state.lastId);
        FromJson(json, "looks", state.looks);
        FromJson(json, "all", state.all);
        for (UpdateBuilding& building : state.all)
            servertime::MoveAlong(building.BeginTime, building.FinishTime);
    });

}  // namespace

std::span<const UpdateBuilding> All() {
    return TheState().all;
}

std::span<const UpdateBuilding> Here() {
    if (village::IsHome()) return All();
    static std::vector<UpdateBuilding> theirs;
    static std::uint32_t owner = 0;
    // The host's list is fetched only when the host is another than at the last call from abroad.
    // Elsewhere than at home or as a guest it is empty. The span shows this static vector, so
    // don't keep it across a change of village.
    if (std::exchange(owner, village::Host()) != village::Host())
        theirs = village::IsGuest() ? others::BuildingsOf(owner) : std::vector<UpdateBuilding>();
    return theirs;
}

// The pointer leads into the list itself and is good only until that list grows or is filled anew.
const UpdateBuilding* FindHere(std::uint64_t id) {
    const auto here = Here();
    const auto found = std::ranges::find(here, id, &UpdateBuilding::DomainObjectId);
    return found == here.end() ? nullptr : &*found;
}

const UpdateBuilding* Find(std::uint64_t id) {
    const auto found = std::ranges::find(All(), id, &UpdateBuilding::DomainObjectId);
    return found == All().end() ? nullptr : &*found;
}

const BuildingListList* RowOf(const UpdateBuilding& building) {
    return tables::Find<BuildingListList>(building.PKeyBuilding);
}

bool IsInUse(const UpdateBuilding& building) {
    return building.Status == InUse && !IsStored(building);
}

// The status alone isn't enough: it stays Creating after FinishTime until the next update makes it
// Done.
bool IsUnderConstruction(std::uint64_t id) {
    const UpdateBuilding* building = Find(id);
    return building && building->Status == Creating && building->FinishTime > servertime::Now();
}

void Hasten(std::uint64_t id, std::uint64_t by) {
    const auto building = std::ranges::find(TheState().all, id, &UpdateBuilding::DomainObjectId);
    if (building == TheState().all.end() || building->Status != Creating) return;
    // Times are unsigned, so no more is taken off than the construction lasts. From 1000 to 5000,
    // hastening by 1500 ends it at 3500, and by 9000 at 1000, its beginning. The status is left to
    // the update below.
    building->FinishTime -= std::min(by, building->FinishTime - building->BeginTime);
    state::Changed();
}

// Two steps: the building's row names its model, and the model's row has the size. If either is
// missing, the result is a default Footprint.
Footprint SizeOf(std::int32_t key) {
    const auto* row = tables::Find<BuildingListList>(key);
    const auto* look = row ? tables::Find<BuildingListAvatar>(row->BuildingModel) : nullptr;
    return look ? Footprint{look->BuildingSize1, look->BuildingSize2} : Footprint{};
}

Footprint CellsOf(const Domain& domain, const UpdateBuilding& building) {
    return land::ToGlobal(domain.blocks, building.Position, SizeOf(building.PKeyBuilding));
}

// Stored buildings are passed over first, as their negative position is no place on the land.
const UpdateBuilding* At(const Domain& domain, GridPosition cell) {
    if (domain.Farm() == 0) return nullptr;
    const auto stands = [&](const UpdateBuilding& one) {
        return !IsStored(one) && CellsOf(domain, one).Covers(cell);
    };
    const auto here = Here();
    const auto found = std::ranges::find_if(here, stands);
    return found == here.end() ? nullptr : &*found;
}

// With corner 5, 5, width 2 and depth 3, the cells from 5, 5 to 6, 7 are asked for, and one bad
// cell is enough to refuse. Cells that can't be given a place on a land block are refused before
// that.
bool IsGoodGround(const Domain& domain, const Footprint& cells) {
    if (!land::ToLocal(domain.blocks, cells)) return false;
    for (std::int32_t x = 0; x < cells.Width(); ++x)
        for (std::int32_t y = 0; y < cells.Depth(); ++y)
            if (!domain.CanBuildOn({cells.corner.x + x, cells.corner.y + y})) return false;
    return true;
}

void Store(std::int32_t key) {
    // This may move the whole vector, so pointers from Find and spans from All don't outlast it.
    UpdateBuilding& stored = TheState().all.emplace_back();
    stored.DomainObjectId = ++TheState().lastId;
    // The negative X and Y are what IsStored looks for; because of them IsInUse is false in spite
    // of the status.
    stored.Position = {0, -1, -1, 0};
    stored.PKeyBuilding = key;
    stored.Status = InUse;
    state::Changed();
}

void Create(const Domain& domain, const UpdateBuilding& building) {
    // A copy, so that the domain's id goes to the client without changing the kept record.
    UpdateBuilding record = building;
    record.DomainID = domain.Farm();
    domain.Call("CreateBuilding", record);
}

void Announce(const Domain& domain) {
    if (domain.Farm() == 0) return;
    // Those that have a twin are left out, so this can be called again without making them twice.
    for (const UpdateBuilding& building : Here())
        if (!IsStored(building) && !FindTwinOf(building.DomainObjectId)) Create(domain, building);
}

void PlaceAgain(const Domain& domain, std::int32_t group) {
    for (const UpdateBuilding& building : Here()) {
        const Twin* twin = FindTwinOf(building.DomainObjectId);
        // Positions are relative to their land block, so the record stays as it is and only the
        // client's component is moved.
        if (!twin || IsStored(building) || building.Position.Group != group) continue;
        const Footprint cells = CellsOf(domain, building);
        twin->Call("SetTransformCS", cells.corner.x, cells.corner.y, cells.turn);
    }
}

namespace {

/// Constructions whose time is over wait for a tap.
const library::EachUpdate finishes([](double) {
    // SetStatus changes the record in place and never the length of the list, so the loop may call
    // it. Once Done, a building isn't picked again.
    for (UpdateBuilding& building : TheState().all)
        if (building.Status == Creating && servertime::Now() >= building.FinishTime)
            SetStatus(building, Done);
});

}  // namespace

void SetStatus(UpdateBuilding& building, Status status) {
    building.Status = status;
    state::Changed();
    if (const Twin* twin = FindTwinOf(building.DomainObjectId))
        twin->Call("ShowModelByStatusCS", std::int32_t{status});
}

}  // namespace buildings
