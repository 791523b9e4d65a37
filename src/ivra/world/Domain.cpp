/*
 * Converts between world places, cells and the 4 by 4 slots of a land area, and knows what ground
 * and things lie on each slot. Laying land only changes `blocks` and sets a flag; TakeChanged then
 * works out which slots have land, and LoadHeightData brings their heights, things and decks.
 * CanBuildOn and HeightAt answer from these results, so they lag behind `blocks` until both have
 * run. The client's functions, registered at the end, are mostly thin wrappers around the same
 * conversions.
 */
#include "ivra/world/Domain.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "data/rows/BuildingsRows.h"
#include "ivra/core/Library.h"
#include "ivra/session/Village.h"
#include "ivra/world/Blocks.h"
#include "ivra/world/Plots.h"
#include "ivra/world/ground/Ground.h"

// The grid is dropped so that it is read anew for this scene, and _isFarm has to be known before
// LayFarm, which does nothing without it.
void Domain::Start() {
    _grid.reset();
    _isFarm = library::client.getBool(index, "_UseDefaultBlock", true);
    LayFarm();
}

void Domain::LayFarm() {
    if (!_isFarm) return;
    blocks = blocks::Here();
    _hasChanged = true;
}

// Reading the flag also clears it, so a second call returns false until land is laid again. _land
// and _bare are worked out only here.
bool Domain::TakeChanged() {
    if (!std::exchange(_hasChanged, false)) return false;
    _land.reset();
    for (const land::Block& block : blocks)
        _land |= land::SlotsOf(block);
    _bare.reset();
    for (const land::Block& block : blocks)
        if (const auto* row = blocks::RowOf(block.pkey); row && row->GroupId == land::meadow)
            _bare |= land::SlotsOf(block);
    // Without a height, ThingsAt and LooseAt show nothing for the slot, so what stood on land that
    // is gone no longer counts, though its vectors are still filled.
    for (std::size_t slot = 0; slot < _slotHeights.size(); ++slot)
        if (!_land[slot]) _slotHeights[slot].reset();
    return true;
}

std::uint64_t Domain::Farm() const {
    return _isFarm ? village::Farm() : 0;
}

// Asks the client once and keeps the answer, so a later move of the area wouldn't be noticed. The
// client's turn is in degrees, the kept yaw in radians.
const Domain::Grid& Domain::TheGrid() const {
    if (_grid) return *_grid;
    const auto& client = library::client;
    const auto [position, turn] = Call("GetWorldTransform", Vector3{}, Vector3{});
    return _grid.emplace(Grid{position, glm::radians(turn.y), client.getInt(index, "_width", 0),
                              client.getInt(index, "_height", 0), client.getFloat(index, "_gridSize", 1)});
}

// Takes the middle away, then turns back by the yaw. With a yaw of 90 degrees, a place 1 along the
// world's x from the middle becomes 1 along the local z, and ToWorld turns it back.
Vector3 Domain::ToLocal(Vector3 place) const {
    const Grid& grid = TheGrid();
    const Vector3 away = place - grid.middle;
    const float sine = std::sin(grid.yaw), cosine = std::cos(grid.yaw);
    return {away.x * cosine - away.z * sine, away.y, away.x * sine + away.z * cosine};
}

Vector3 Domain::ToWorld(Vector3 place) const {
    const Grid& grid = TheGrid();
    const float sine = std::sin(grid.yaw), cosine = std::cos(grid.yaw);
    return grid.middle +
           Vector3(place.x * cosine + place.z * sine, place.y, place.z * cosine - place.x * sine);
}

// Local places count from the middle, cells from the corner, hence the half width. With 80 cells
// of size 1, a local x of -39.5 is cell 0, or part 2 when cells are cut in 4. Rounding down, not
// towards 0, makes -40.5 cell -1, which is off the area.
GridPosition Domain::CellAt(Vector3 place, std::int32_t parts) const {
    const Grid& grid = TheGrid();
    const Vector3 local = ToLocal(place);
    const auto cell = [&](float way, std::int32_t cells) {
        return static_cast<std::int32_t>(std::floor((way / grid.cell + cells / 2.0f) * parts));
    };
    return {cell(local.x, grid.width), cell(local.z, grid.height)};
}

// The reverse of CellAt. With 2 parts, odd numbers are the middles of cells: number 1 on 80 cells
// of size 1 lies at -39.5, the middle of cell 0. The height of the area's middle is dropped.
Vector3 Domain::CornerOf(GridPosition cell, std::int32_t parts) const {
    const Grid& grid = TheGrid();
    const auto way = [&](std::int32_t number, std::int32_t cells) {
        return (static_cast<float>(number) / parts - cells / 2.0f) * grid.cell;
    };
    const Vector3 corner = ToWorld({way(cell.x, grid.width), 0, way(cell.y, grid.height)});
    return {corner.x, 0, corner.z};
}

bool Domain::Has(GridPosition cell) const {
    return cell.x >= 0 && cell.y >= 0 && cell.x < TheGrid().width && cell.y < TheGrid().height;
}

std::int32_t Domain::SlotOf(GridPosition cell) const {
    // Slots run along x first: cell 45, 25 is in column 2 and row 1, slot 6. On a grid of more
    // than 80 cells, those beyond count to the last column or row.
    return Has(cell) ? std::min(cell.x / blockSize, 3) + std::min(cell.y / blockSize, 3) * 4 : -1;
}

std::int32_t Domain::BlockAt(GridPosition cell) const {
    const std::int32_t slot = SlotOf(cell);
    // A land block can cover several slots, so the cell's own slot may differ from the one
    // returned. Off the area no block matches and -1 goes back.
    for (const land::Block& block : blocks)
        if (slot >= 0 && land::SlotsOf(block)[static_cast<std::size_t>(slot)]) return block.index;
    return slot;
}

// Measured from the middle of the cell, so a thing that only touches a corner of it doesn't count.
bool Domain::IsOn(GridPosition cell, std::span<const ground::Thing> things) const {
    const Vector3 middle = CornerOf({2 * cell.x + 1, 2 * cell.y + 1}, 2);
    return std::ranges::any_of(things, [&](const ground::Thing& thing) {
        return thing.DistanceTo({middle.x, middle.z}) < TheGrid().cell / 2;
    });
}

bool Domain::BelongsToVillage(GridPosition cell) const {
    return IsOn(cell, ground::scene.things) || IsOn(cell, ground::scene.free);
}

bool Domain::CanBuildOn(GridPosition cell) const {
    const std::int32_t slot = SlotOf(cell);
    // The slot is tested first, since -1 can't be used as an index into the bitsets.
    if (slot < 0 || !_land[slot] || _bare[slot] || plots::IsAt(*this, cell) || BelongsToVillage(cell))
        return false;
    // A land block's things are all kept under its corner slot but may stand on its other slots,
    // so every slot is looked through. Loose things are left out, as they make room.
    for (std::size_t corner = 0; corner < _things.size(); ++corner)
        if (IsOn(cell, ThingsAt(corner))) return false;
    return true;
}

std::optional<float> Domain::HeightAt(Vector3 place) const {
    const std::int32_t slot = SlotOf(CellAt(place));
    if (slot < 0 || !_slotHeights[slot]) return std::nullopt;
    // Starting at 0, decks can only raise the ground. They too are kept under the corner slot of
    // their block, so all are asked and the highest counts.
    float height = 0;
    for (const auto& decks : _decks)
        for (const ground::Deck& deck : decks)
            height = std::max(height, deck.HeightAt({place.x, place.z}));
    return *_slotHeights[slot] + height;
}

void Domain::GetDomainID_C(std::int32_t&, std::uint64_t& id) {
    id = Farm();
}

void Domain::GetGridByPosC(Vector3& place, std::int32_t& x, std::int32_t& y) {
    const GridPosition cell = CellAt(place);
    x = cell.x;
    y = cell.y;
}

void Domain::GetTileGridByPosC(Vector3& place, std::int32_t& x, std::int32_t& y) {
    const GridPosition tile = CellAt(place, tilesOfCell);
    x = tile.x;
    y = tile.y;
}

void Domain::GetPosByTileGridC(Vector3& place, std::int32_t& x, std::int32_t& y) {
    place = CornerOf({x, y}, tilesOfCell);
}

void Domain::GetBuildingPlaceHeight(float& height, RegionData& cells) {
    // In half cells, 2 * x + w is the middle: from cell 4 with a width of 3 it is 11, which is 5.5
    // cells.
    height = ground::HeightAt(CornerOf({2 * cells.x + cells.w, 2 * cells.y + cells.h}, 2));
}

void Domain::GetLicenceC(NArray& slots) {
    // Static, because the array handed out points to these bytes after the call has ended. Away
    // from home every slot is open.
    static std::array<std::uint8_t, 16> licences;
    for (std::size_t slot = 0; slot < licences.size(); ++slot)
        licences[slot] = !village::IsHome() || blocks::TheState().open[slot];
    slots = {licences.data(), 16};
}

void Domain::LoadHeightData(NArray& file, DomainBlockData& block, float& height) {
    // An odd number of quarter turns swaps width and depth.
    const bool turned = block.rotation % 2 != 0;
    const std::int32_t width = turned ? block.height : block.width,
                       depth = turned ? block.width : block.height;
    ground::Piece piece = ground::Read(file);
    // Only slots within the 4 by 4 are touched. Each gets the height, and what an earlier block
    // left there is cleared, even where nothing new is stored below.
    for (std::int32_t y = std::max(block.y, 0); y < std::min(block.y + depth, 4); ++y) {
        for (std::int32_t x = std::max(block.x, 0); x < std::min(block.x + width, 4); ++x) {
            _slotHeights[x + 4 * y] = height + piece.height;
            _things[x + 4 * y].clear();
            _loose[x + 4 * y].clear();
            _decks[x + 4 * y].clear();
        }
    }
    const std::int32_t corner = block.x + 4 * block.y;
    if (corner < 0 || corner >= std::ssize(_things)) return;
    // Again in half cells: a block at column 1 that is 2 slots wide gives (2 + 2) * 20 = 80
    // halves, cell 40, midway between cells 20 and 60.
    const Vector3 middle =
        CornerOf({(2 * block.x + width) * blockSize, (2 * block.y + depth) * blockSize}, 2);
    // The piece is given around its own middle, so it is turned by the area's yaw and the block's
    // quarter turns together, in the same sense as in ToWorld.
    const float yaw = TheGrid().yaw + glm::radians(90.0f * block.rotation);
    const float sine = std::sin(yaw), cosine = std::cos(yaw);
    const auto turn = [&](Vector2 away) {
        return Vector2(away.x * cosine + away.y * sine, away.y * cosine - away.x * sine);
    };
    for (auto* things : {&piece.things, &piece.loose})
        for (ground::Thing& thing : *things) {
            thing.middle = Vector2(middle.x, middle.z) + turn(thing.middle);
            // An extent and not a place, so it is turned but not moved.
            thing.reach = turn(thing.reach);
        }
    for (ground::Deck& deck : piece.decks)
        for (Vector2* end : {&deck.from, &deck.to})
            *end = Vector2(middle.x, middle.z) + turn(*end);
    _things[corner] = std::move(piece.things);
    _loose[corner] = std::move(piece.loose);
    _decks[corner] = std::move(piece.decks);
}

void Domain::AddBlock(std::int32_t& slot, std::int32_t& pkey, std::int32_t& rotation) {
    const land::Block added{slot, pkey, rotation};
    const auto slots = land::SlotsOf(added);
    // One shared slot is enough for an older block to go as a whole, so no two blocks overlap the
    // new one's slots.
    std::erase_if(blocks, [&](const land::Block& block) { return (land::SlotsOf(block) & slots).any(); });
    blocks.push_back(added);
    _hasChanged = true;
}

namespace {

// The functions take references and answer by writing into them, so the parameter types and their
// order are part of what the client calls by these names.
TWIN(Domain) {
    twins.Function("GetDomainID_C", &Domain::GetDomainID_C);
    twins.Function("IsOnDomainArea", &Domain::IsOnDomainArea);
    twins.Function("GetGridByPosC", &Domain::GetGridByPosC);
    twins.Function("GetPosByGridC", &Domain::GetPosByGridC);
    twins.Function("GetTileGridByPosC", &Domain::GetTileGridByPosC);
    twins.Function("GetPosByTileGridC", &Domain::GetPosByTileGridC);
    twins.Function("Pos_W2L", &Domain::Pos_W2L);
    twins.Function("Pos_L2W", &Domain::Pos_L2W);
    twins.Function("GetBuildingPlaceHeight", &Domain::GetBuildingPlaceHeight);
    twins.Function("GetDomainBlockIndexByPosC", &Domain::GetDomainBlockIndexByPosC);
    twins.Function("GetDomainBlockIndexByGridC", &Domain::GetDomainBlockIndexByGridC);
    twins.Function("CheckBuildingPlaceByPoint", &Domain::CheckBuildingPlaceByPoint);
    twins.Function("CheckDomainBlockCollisionC", &Domain::CheckDomainBlockCollisionC);
    twins.Function("LocalToGlobalTransformC", &Domain::LocalToGlobalTransformC);
    twins.Function("GetLicenceC", &Domain::GetLicenceC);
    twins.Function("LoadHeightData", &Domain::LoadHeightData);
    twins.Function("AddBlock", &Domain::AddBlock);
    twins.Function("BeforeCreateDungeon", &Domain::BeforeCreateDungeon);
    twins.Function("SettingDungeonDomainBlock", &Domain::SettingDungeonDomainBlock);
    twins.Function("CreateDungeonDomain", &Domain::CreateDungeonDomain);
    twins.Function("UpdateBuildingGlobalPositionByGroupC", &Domain::UpdateBuildingGlobalPositionByGroupC);
    twins.Function("UpdateConnectBuildingC", &Domain::UpdateConnectBuildingC);
}

// Adds nothing to Twin and registers no functions.
struct DomainBlockComponent : Twin {};
TWIN(DomainBlockComponent) {}

}  // namespace
