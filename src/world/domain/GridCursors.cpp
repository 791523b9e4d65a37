/*
 * Shows marks on the cells of a domain: where the player stands, which cells can be ploughed, and
 * whether a building fits where it is held. SetUp loads one hidden template per mark and per tool
 * model, and the other methods clone these or do nothing while they are still missing. Marks for
 * ploughing go under _pointerMain and marks for building under the domain's GridRoot, and each
 * redraw clears its own root first. ShowGrid(true) has to come before OpenPointerGrid_Build, which
 * draws only while the ground shows its grid.
 */
#include "world/domain/GridCursors.h"

#include <cmath>

#include "data/AddressReader.h"
#include "data/GameDataManager.h"
#include "data/LoadFileManager.h"
#include "data/rows/BuildingsRows.h"
#include "engine/render/renderers/ModelRenderer.h"
#include "render/GraphicsPreference.h"
#include "world/World.h"
#include "world/domain/Building.h"
#include "world/domain/BuildingFocus.h"
#include "world/domain/Domain.h"
#include "world/entities/players/PlayerEntity.h"

COMPONENT(GridCursors);

// Needs a Domain on the same object; there is no check for null.
Domain& GridCursors::Land() const {
    return *object->Get<Domain>();
}

// Loads end later and in no set order, so each template stays null until its own has arrived, or
// for good if it failed.
void GridCursors::SetUp() {
    const auto load = [this](const std::string& address, Ref<Object>* place) {
        // The pointer leads into this object's own fields, which is why the callback is tied to
        // this object. The place must not move before the load ends.
        const auto take = [place](Object* made) {
            if (!made) return;
            made->SetActive(false);
            *place = made;
            // In the lower tiers marks lie below all else that one sees through.
            auto* mark = made->Get<ModelRenderer>();
            if (mark && GraphicsPreference::GetQuality() <= static_cast<int>(GraphicQuailty::Medium))
                mark->OwnMaterial().order = 2988;
        };
        LoadFileManager::LoadAndInstantiate<Object>(address, Land().PlantRoot()).Completed.Add({this, take});
    };
    GameDataManager::LoopTable<ToolBarFunctionList>([&](const ToolBarFunctionList& tool) {
        const std::string address = tool.DummyModel._String();
        if (!AddressReader::IsValid(address)) return;
        // Tools may share a model. The first one to name an address starts the load, and the
        // others find the entry and skip it.
        const auto [place, isNew] = _ActionTempModel.try_emplace(address);
        if (isNew) load(address, &place->second);
    });
    _reclamationRange = GameDataManager::GetVariableInteger(13, 5);

    constexpr std::int32_t playerMark = 89000001, firstMark = 89000002;
    load(AddressReader::GetAddress(playerMark), &_PlayerGrid);
    // The ids follow the order of Mark: mark 0 loads 89000002, mark 1 loads 89000003. A new mark
    // has to keep to that order.
    for (std::size_t mark = 0; mark < _PointerGrid.size(); ++mark)
        load(AddressReader::GetAddress(firstMark + static_cast<std::int32_t>(mark)), &_PointerGrid[mark]);
    _pointerMain = Object::Create("_Grid", Land().PlantRoot());
}

// The player's cell

void GridCursors::OpenPlayerGrid() {
    if (_PlayerGrid) _PlayerGrid->SetActive(true);
}

void GridCursors::ClosePlayerGrid() {
    if (_PlayerGrid) _PlayerGrid->SetActive(false);
    // Cells count from 0, so this is no cell of the land.
    _playerNowGrid = {-1, -1};
}

void GridCursors::UpdatePlayerGrid() {
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    if (!_PlayerGrid || !player) return;
    _playerNowGrid = Land().PosToGrid(player->position());
    _PlayerGrid->transform.SetPosition(Land().GetFarmPos(_playerNowGrid.x, _playerNowGrid.y) +
                                       Vector3(0, offsetY, 0));
}

// Ploughing

void GridCursors::OpenPointerGrid_Farm(Vector3 position, int radius,
                                       const std::function<bool(GridPosition cell)>& isAllowed) {
    // Draws a disc of marks around the position, each one showing whether isAllowed accepts its
    // cell. Until both templates are loaded, nothing changes.
    if (!_PointerGrid[No] || !_PointerGrid[Yes] || !_pointerMain) return;
    _pointerMain->DestroyChildren();
    const GridPosition middle = Land().PosToGrid(position);
    const auto isNear = [&](int x, int y) {
        // Compares squares, so no root is needed. Radius 0 gives 1 cell, radius 1 gives 5 and
        // radius 2 gives 13.
        return (x - middle.x) * (x - middle.x) + (y - middle.y) * (y - middle.y) <= radius * radius;
    };
    // Cut to the land, so isAllowed is never asked about a cell outside it. With the middle at x 1
    // and radius 2, x runs from 0 instead of -1.
    const int lastX = std::min(middle.x + radius, Land().Width() - 1),
              lastY = std::min(middle.y + radius, Land().Height() - 1);
    for (int x = std::max(middle.x - radius, 0); x <= lastX; ++x)
        for (int y = std::max(middle.y - radius, 0); y <= lastY; ++y)
            if (isNear(x, y))
                PutMark(isAllowed({x, y}) ? Yes : No, _pointerMain,
                        Land().GetFarmPos(x, y) + Vector3(0, offsetY, 0));
}

// The template of this mark must be loaded; both callers check that first. Templates are kept
// inactive, so the copy has to be switched on.
void GridCursors::PutMark(Mark mark, Object* under, Vector3 position) {
    Object* made = _PointerGrid[mark]->Clone(under);
    made->transform.SetPosition(position);
    made->SetActive(true);
}

namespace {

/// Row id in `ToolBarFunctionList`, 0 for none.
std::int32_t ToolOf(FarmActiveType action) {
    switch (action) {
        case FarmActiveType::reclamation:
            return 1;
        case FarmActiveType::sowseeds:
            return 2;
        case FarmActiveType::reap:
            return 3;
        case FarmActiveType::watering:
            return 4;
        case FarmActiveType::RemoveFarm:
            return 7;
        case FarmActiveType::GuestHarvest:
            return 9;
        case FarmActiveType::GuestWatering:
            return 10;
        default:
            return 0;
    }
}

}  // namespace

// SetUp enters each address before its model is loaded, so an entry alone isn't enough. One loaded
// model makes this true.
bool GridCursors::HasActionTempModel() const {
    return std::ranges::any_of(_ActionTempModel, [](const auto& tool) { return tool.second != nullptr; });
}

// Places a copy of the action's tool model on the cell that holds the position, not at the
// position itself. Gives null if the action has no tool or its model isn't loaded. No reference to
// the copy is kept here.
Object* GridCursors::AddActionTempModel(Vector3 position, FarmActiveType action) {
    const auto tool = GameDataManager::GetData<ToolBarFunctionList>(ToolOf(action), Key::Row);
    const auto stored = tool ? _ActionTempModel.find(tool->DummyModel._String()) : _ActionTempModel.end();
    if (stored == _ActionTempModel.end() || !stored->second) return nullptr;
    const GridPosition cell = Land().PosToGrid(position);
    Object* model = stored->second->Clone(Land().PlantRoot());
    model->transform.SetPosition(Land().GetFarmPos(cell.x, cell.y));
    model->SetActive(true);
    return model;
}

// Building

void GridCursors::ShowGrid(bool show) {
    ShowGroundGrid(show);
    // Hiding also clears the marks of both kinds and ends the focus; showing draws no marks by
    // itself.
    if (!show) {
        ClosePointerGrid();
        Land().Focus().StopFocus();
    }
    if (Land().WallRoot()) Land().WallRoot()->SetActive(show);
}

/// Grounds that know the grid show it, or don't.
void GridCursors::ShowGroundGrid(bool show) {
    // Stores the new state and stops if it is the old one, so the search through all renderers
    // runs only on a change.
    if (std::exchange(_hasGroundGrid, show) == show) return;
    const Vector3 right = object->transform.Right(), forward = object->transform.Forward();
    for (ModelRenderer* ground : object->GetAllBelow<ModelRenderer>(true)) {
        const auto showsGrid = [](const auto& material) {
            return material && material->Has("_BuildingONOFF");
        };
        if (!std::ranges::any_of(ground->Materials(), showsGrid)) continue;
        ground->values.SetSwitch("_BuildingONOFF", show);
        // The land's two axes on the ground, as x and z of each, so that the grid can follow the
        // land when it is turned.
        ground->values.Set("_BuildingAngle", Vector4(right.x, right.z, forward.x, forward.z));
    }
}

void GridCursors::ClosePointerGrid() {
    if (_pointerMain) _pointerMain->DestroyChildren();
    if (Land().GridRoot()) Land().GridRoot()->DestroyChildren();
}

/// What the player is moving, as one rectangle.
static Footprint MovedCells(const BuildingFocus& focus, const std::pair<GridPosition, GridPosition>& extent) {
    Footprint cells = focus.FocusBuilding()->Cells();
    // A single building gives its own cells. With a list, the extent counts, measured from the
    // corner of the focused building.
    if (focus.FocusBuildingList().empty()) return cells;
    const auto& [low, high] = extent;
    // Both ends count, hence the + 1. With the corner at (10, 5), low (-1, 0) and high (2, 1) this
    // gives 4 by 2 cells from (9, 5). The turn is 0 because the extent already runs along the
    // land's axes.
    return {high.x - low.x + 1, high.y - low.y + 1, 0, {cells.corner.x + low.x, cells.corner.y + low.y}};
}

void GridCursors::OpenPointerGrid_Build() {
    const BuildingFocus& focus = Land().Focus();
    Object* root = Land().GridRoot();
    // The ground grid must be on. If anything is lacking, marks drawn before stay as they are.
    const bool isReady = _PointerGrid[No] && _PointerGrid[YesBuild] && _hasGroundGrid && root;
    if (!isReady || !focus.FocusBuilding() || !focus.FocusBuilding()->Model()) return;
    root->DestroyChildren();

    const auto put = [&](Mark mark, GridPosition cell) {
        Vector3 place = Land().GetFarmPos(cell.x, cell.y);
        // Follows the height of the ground at each cell, slightly raised so that the mark doesn't
        // sink into it.
        place.y = World::GetHeightByPosition(place) + 0.05f;
        PutMark(mark, root, place);
    };
    const auto eachCell = [](const Footprint& cells, const auto& visit) {
        for (int y = cells.corner.y; y < cells.corner.y + cells.Depth(); ++y)
            for (int x = cells.corner.x; x < cells.corner.x + cells.Width(); ++x)
                visit(GridPosition{x, y});
    };
    const Footprint moved = MovedCells(focus, focus.Extent());
    std::vector<const Building*> inTheWay;
    eachCell(moved, [&](GridPosition cell) {
        const Building* there = Building::FindGridPointHitBuilding(cell.x, cell.y, true);
        // The order matters: the land block check is asked only about cells that no building holds
        // and that lie on the land.
        const bool isFree = !there && Footprint{1, 1, 0, cell}.Fits(Land().Width(), Land().Height()) &&
                            Domain::CheckDomainBlockCollisionC::Ask(&Land(), cell.x, cell.y) == 0;
        put(isFree ? YesBuild : No, cell);
        // A building may cover several of the cells, but is noted once, or its marks below would
        // be drawn repeatedly.
        if (there && std::ranges::find(inTheWay, there) == inTheWay.end()) inTheWay.push_back(there);
    });
    for (const Building* there : inTheWay)
        eachCell(there->Cells(), [&](GridPosition cell) {
            // Covered cells already have their No. If a 2 by 2 building is touched at one cell,
            // that one shows No and its other three get YesBuild, which outlines the building in
            // the way.
            if (!moved.Covers(cell)) put(YesBuild, cell);
        });
}
