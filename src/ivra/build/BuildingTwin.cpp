// One building, as the client's component of it asks.

#include <cstdlib>
#include <optional>

#include "data/rows/BuildingsRows.h"
#include "ivra/core/Library.h"
#include "ivra/core/Twins.h"
#include "ivra/session/Entry.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "ivra/world/BuildingState.h"
#include "ivra/world/Domain.h"

namespace {

// Looks for the number that the client keeps in the land's _index. Domain::index is something
// else: it only tells which of the client's objects to read.
const Domain* DomainAt(std::int32_t index) {
    for (const Domain* domain : Domain::all)
        if (library::client.getInt(domain->index, "_index", 0) == index) return domain;
    return nullptr;
}

// Two views of a building meet here. Get and Cells read what the client shows at the moment, while
// Place reads what the building's record says. Restore brings the first back to the second. The id
// is 0 until Start has run.
struct Building : Twin {
    std::uint64_t id = 0;

    /// Its id is known from here on: it is told where it stands and how it looks.
    void Start() override {
        id = std::get<1>(Call("_getCSInt64", NString{"BuildingID"}, std::uint64_t{0}));
        Restore();
        if (const auto* building = buildings::FindHere(id))
            Call("ShowModelByStatusCS", std::int32_t{building->Status});
    }

    std::int32_t Get(const char* name) const { return library::client.getInt(index, name, 0); }
    const Domain* Land() const { return DomainAt(Get("DomainIndex")); }
    Footprint Cells() const {
        return {Get("gridSizeX"), Get("gridSizeY"), Get("rotateType"), {Get("x"), Get("y")}};
    }

    /// Where it really stands; none while it is in storage.
    std::optional<Footprint> Place() const {
        const auto* building = buildings::FindHere(id);
        const Domain* domain = Land();
        if (!building || !domain || buildings::IsStored(*building)) return std::nullopt;
        return buildings::CellsOf(*domain, *building);
    }
    void Restore() {
        // Without a place, as in storage, the client's building stays where it is.
        if (const auto cells = Place()) Call("SetTransformCS", cells->corner.x, cells->corner.y, cells->turn);
    }

    /// Nothing to note: whoever asks reads where it stands from the client.
    void SetGlobalTransformN(std::int32_t&, std::int32_t&, std::int32_t&) {}

    void CheckBuildPlace(std::int32_t& mayStand);

    void CheckPlayerProduceRange(Vector3& player, std::int32_t& isNear) {
        const Domain* domain = Land();
        // Adds one cell on each side: 2 by 3 at corner 5, 5 becomes 4 by 5 at corner 4, 4. Both
        // sizes grow alike, so the turn makes no difference.
        Footprint around = Cells();
        around.corner = {around.corner.x - 1, around.corner.y - 1};
        around.sizeX += 2;
        around.sizeY += 2;
        isNear = domain && around.Covers(domain->CellAt(player));
    }

    void GetWorkingTime(std::uint64_t& asked, std::uint64_t& left, std::uint64_t& whole) {
        // Goes by the id that is passed in, which needn't be that of this building.
        const auto* building = buildings::FindHere(asked);
        left = whole = 0;
        if (!building || building->Status != buildings::Creating) return;
        const std::uint64_t now = servertime::Now();
        // The comparison keeps the unsigned difference from wrapping once the time has passed.
        // Begun at 400 and finished at 1000, a building has 300 of 600 left at 700.
        left = building->FinishTime > now ? building->FinishTime - now : 0;
        whole = building->FinishTime - building->BeginTime;
    }
};

// All callers share one list that is filled anew at each call. The reference shows the last call's
// result, so don't call this again while looping over it.
const std::vector<Building*>& Standing() {
    static std::vector<Building*> standing;
    standing.clear();
    for (const auto& twin : twins::Live())
        if (auto* building = dynamic_cast<Building*>(twin.get()); building && building->id != 0)
            standing.push_back(building);
    return standing;
}

void Building::CheckBuildPlace(std::int32_t& mayStand) {
    const Domain* domain = Land();
    const Footprint cells = Cells();
    mayStand = domain && buildings::IsGoodGround(*domain, cells);
    // A twin with the same id counts as this building, so that it doesn't stand in its own way.
    // Positions come from the client, so the others count where they are shown.
    for (const Building* other : Standing())
        if (mayStand && other != this && other->id != id && cells.Meets(other->Cells())) mayStand = 0;
}

/// A move may have been lost with the old connection: the client shows it already.
const entry::Ready takesBackMoves([] {
    for (Building* building : Standing()) {
        const Footprint seen = building->Cells();
        // Without a known place it is compared with itself, so nothing is moved.
        const Footprint place = building->Place().value_or(seen);
        if (place.corner.x != seen.corner.x || place.corner.y != seen.corner.y || place.turn != seen.turn)
            building->Restore();
    }
});

TWIN(Building) {
    twins.Function("SetGlobalTransformN", &Building::SetGlobalTransformN);
    twins.Function("RestoreByNetDataCS", &Building::Restore);
    twins.Function("CheckBuildPlace", &Building::CheckBuildPlace);
    twins.Function("CheckPlayerProduceRange", &Building::CheckPlayerProduceRange);
    twins.Function("GetWorkingTime", &Building::GetWorkingTime);
}

}  // namespace

const Twin* buildings::FindTwinOf(std::uint64_t id) {
    for (const Building* building : Standing())
        if (building->id == id) return building;
    return nullptr;
}

// Tells the connecting pieces about their neighbours. All pieces are collected first, then each is
// compared with all others. Fences receive the ids of their neighbours, linking pieces only the
// sides on which they have one.
void buildings::Join() {
    // These are compared with the numbers in BuildingConnectType, so their order must stay as it
    // is.
    enum { None, ConnectBlock, Tile, RotateObject, LinkingTile, LinkingBlock };
    const auto typeOf = [](const Building& building) {
        const auto* row = tables::Find<BuildingListList>(building.Get("BuildingPkey"));
        return row ? row->BuildingConnectType : std::int32_t{None};
    };
    struct Piece {
        const Building* building;
        std::int32_t type;
        // Only the corner is compared, so a piece is treated as if it filled a single cell.
        GridPosition cell;
    };
    std::vector<Piece> pieces;
    for (const Building* building : Standing())
        if (const std::int32_t type = typeOf(*building); type != None)
            pieces.push_back({building, type, building->Cells().corner});
    for (const Piece& piece : pieces) {
        const bool isFence = piece.type == ConnectBlock || piece.type == RotateObject;
        std::array<std::uint64_t, 4> near{};
        std::int32_t sides = 0;
        // This order fixes both the places in near and the bits in sides: y + 1, x + 1, y - 1, x -
        // 1.
        constexpr std::array<GridPosition, 4> ways{{{0, 1}, {1, 0}, {0, -1}, {-1, 0}}};
        for (const Piece& other : pieces) {
            // The two fence types join each other; any other piece joins only its own type.
            const bool joins =
                isFence ? other.type == ConnectBlock || other.type == RotateObject : other.type == piece.type;
            for (std::size_t side = 0; joins && side < ways.size(); ++side) {
                if (other.cell.x != piece.cell.x + ways[side].x ||
                    other.cell.y != piece.cell.y + ways[side].y)
                    continue;
                near[side] = other.building->id;
                // Neighbours at y + 1 and x - 1 set bits 0 and 3, which makes 9.
                sides |= 1 << side;
            }
        }
        // Called without neighbours as well: the zeros tell the client that nothing joins there
        // any more.
        if (isFence)
            piece.building->Call("SetConnetObjectCS", near[0], near[1], near[2], near[3]);
        else if (piece.type == LinkingTile || piece.type == LinkingBlock)
            piece.building->Call("SetLinkingWayCS", sides);
    }
}
