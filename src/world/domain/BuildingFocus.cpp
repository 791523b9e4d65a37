/*
 * Holds what the player is moving or about to place on one domain: a focused building, a row of
 * joined ones kept as offsets from it, or a dummy whose model is still loading. `AddDummyBuilding`
 * notes place and turn and starts the load; until `TakeDummy` makes a building of it, moves and
 * turns change those notes. `SelectFocusBuildingList` widens the focus to a row and makes its
 * middle the focused building, so moving that one carries the rest along. The static functions
 * work on the focus of the domain that `Domain::FocusDomain` gives and do nothing without one.
 */
#include "world/domain/BuildingFocus.h"

#include <glm/geometric.hpp>

#include "data/GameDataManager.h"
#include "engine/render/Camera.h"
#include "world/World.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/domain/Building.h"
#include "world/domain/BuildingMoveMark.h"
#include "world/domain/Domain.h"
#include "world/domain/GridCursors.h"

COMPONENT(BuildingFocus);

BuildingFocus* BuildingFocus::Current() {
    Domain* domain = Domain::FocusDomain();
    return domain ? &domain->Focus() : nullptr;
}

Domain& BuildingFocus::Land() const {
    // The result is used without a check, so this component must sit on the same object as its
    // `Domain`.
    return *object->Get<Domain>();
}

void BuildingFocus::FocusBuildingListData::SetPos(int x, int y) const {
    if (_Building) _Building->SetGridPos(x + _OffsetX, y + _OffsetY);
}

bool BuildingFocus::IsFocusBuilding(const Building* building) const {
    if (!building) return false;
    const auto isThis = [&](const FocusBuildingListData& one) { return one._Building == building; };
    return building == _FocusBuilding || std::ranges::any_of(_FocusBuildingList, isThis);
}

const BuildingFocus::FocusBuildingListData* BuildingFocus::GetFocusBuildingListData(int x, int y) const {
    // Compares smallest cells, so a large building isn't found by its other cells.
    for (const FocusBuildingListData& one : _FocusBuildingList)
        if (one._Building && one._Building->x == x && one._Building->y == y) return &one;
    return nullptr;
}

// Begin and end

void BuildingFocus::SetFucusBuilding(Building* building) {
    // Focusing the same building again must not stop it first, because `StopFocus` destroys a
    // dummy. The row and a pending dummy are dropped in either case; a load still under way then
    // finds its ticket gone.
    if (building != _FocusBuilding) StopFocus();
    DropRow();
    _focusBuildingDummy.reset();
    _FocusBuilding = building;
    if (!building) return Land().Cursors().ShowGrid(false);
    _FocusBuildingID = building->BuildingID;
    building->ShowFocusMark(true);
    building->ShowFocusFloat(true);
    Land().Cursors().ShowGrid(true);
    Land().Cursors().OpenPointerGrid_Build();
}

void BuildingFocus::RemoveFocus(bool restorePos) {
    // Asks the library to put the buildings back where the server has them, and passes over a
    // dummy, which was never placed. With a row, the focused building is among its entries and
    // isn't restored twice. The focus itself stays set here; `StopFocus` is what clears it.
    if (restorePos) {
        const auto restore = [](Building* building) {
            if (building && !building->Dummy) Building::RestoreByNetDataCS::Do(building);
        };
        // A copy, so the loop holds even if the list changes during the calls into the library.
        const auto row = _FocusBuildingList;
        if (row.empty()) restore(_FocusBuilding);
        for (const FocusBuildingListData& one : row)
            restore(one._Building);
    }
    Land().Cursors().ShowGrid(false);
}

void BuildingFocus::StopFocus() {
    DropRow();
    // The field is emptied before the building is told, so `IsFocusBuilding` already says no while
    // marks are taken off. A dummy exists just for the placing and goes with the focus.
    if (Building* old = std::exchange(_FocusBuilding, nullptr)) {
        old->ShowFocusMark(false);
        old->ShowFocusFloat(false);
        if (old->Dummy) old->object->Destroy();
    }
    _focusBuildingDummy.reset();
    _placeInHand.reset();
    _FocusBuildingID = 0;
}

void BuildingFocus::DropRow() {
    // The list is taken out first, so it is already empty while the marks go.
    for (const FocusBuildingListData& one : std::exchange(_FocusBuildingList, {})) {
        if (!one._Building) continue;
        one._Building->ShowFocusMark(false);
        one._Building->ShowFocusFloat(false);
    }
}

// Placing

void BuildingFocus::SetFocusBuildingPos(Vector3 position) {
    BuildingFocus* focus = Current();
    if (!focus) return;
    if (focus->_FocusBuilding) {
        focus->_FocusBuilding->SetBuildingPos(position);
        focus->MoveRow();
        focus->Land().Cursors().OpenPointerGrid_Build();
    } else if (focus->_focusBuildingDummy) {
        // No building is there yet, so the place is noted for `TakeDummy` to use when the model
        // arrives.
        focus->_focusBuildingDummy->pos = position;
    }
}

void BuildingFocus::MoveRow() {
    // Read after the focused building has moved, so the row follows the cell where it ended up
    // after being pushed inside, not the one that was asked for.
    const GridPosition middle{_FocusBuilding->x, _FocusBuilding->y};
    for (const FocusBuildingListData& one : _FocusBuildingList)
        one.SetPos(middle.x, middle.y);
}

bool BuildingFocus::CheckFocusBuildingPlace() {
    const BuildingFocus* focus = Current();
    if (!focus || !focus->_FocusBuilding) return false;
    const auto mayStand = [](Building* building) {
        return building && Building::CheckBuildPlace::Ask(building) != 0;
    };
    // A row may stand just when each of its buildings may; one that has gone makes the answer
    // false.
    if (focus->_FocusBuildingList.empty()) return mayStand(focus->_FocusBuilding);
    return std::ranges::all_of(focus->_FocusBuildingList, mayStand, &FocusBuildingListData::_Building);
}

void BuildingFocus::SetFocusNextRotation() {
    if (_FocusBuilding) _FocusBuilding->SetRotateType(Building::GetNextRotate(_FocusBuilding->rotateType));
    if (_focusBuildingDummy) _focusBuildingDummy->rot = Building::GetNextRotate(_focusBuildingDummy->rot);
}

/// A new building looks at the camera: doors are on the side of -z.
int BuildingFocus::ComputeBuildRotateByCamera() const {
    const Camera* camera = UIBasicControlCamera::main();
    if (!camera) return 0;
    const Transform& land = object->transform;
    // The two diagonals of the land split the view directions into four quarters, each centred on
    // an axis. Looking along the land's forward is positive on both and gives 0, along its right
    // gives 1, backward 2 and left 3. Height is removed first, so looking down doesn't matter, and
    // just the signs count, so `ahead` needn't be normalized.
    Vector3 ahead = camera->object->transform.Forward();
    ahead.y = 0;
    const bool isRight = glm::dot(ahead, glm::normalize(land.Right() + land.Forward())) > 0;
    const bool isFront = glm::dot(ahead, glm::normalize(land.Forward() - land.Right())) > 0;
    if (isRight) return isFront ? 0 : 1;
    return isFront ? 3 : 2;
}

void BuildingFocus::AddDummyBuilding(const BuildingListList& row, Callback<void()> onFinish) {
    BuildingFocus* focus = Current();
    if (!focus) return;
    const auto look = GameDataManager::GetData<BuildingListAvatar>(row.BuildingModel, Key::Full);
    Vector3 middle;
    // Nothing starts without a row for the look or when the middle of the screen hits nothing.
    if (!look || !World::RaycastScreenCenter(middle)) return;
    // Kinds that join their neighbours begin unturned, wherever the camera looks.
    const int rotation = row.BuildingConnectType != 0 ? 0 : focus->ComputeBuildRotateByCamera();
    const auto dummy = std::make_shared<BuildingDummy>(BuildingDummy{middle, rotation});
    // The pointer is also the ticket of this load. Another call, a stop or a new focus replaces or
    // clears it, and a model that arrives late sees the difference and is destroyed. `onFinish`
    // runs just for a model that was taken.
    focus->_focusBuildingDummy = dummy;
    const auto take = [focus, dummy, row, look = *look, onFinish = std::move(onFinish)](Building* made) {
        if (!made) return;
        if (dummy != focus->_focusBuildingDummy) return made->object->Destroy();
        // The size has to be there before `TakeDummy`, whose `StartNow` works out the offset, the
        // grass and the hiding range from it.
        made->gridSizeX = look.BuildingSize1;
        made->gridSizeY = look.BuildingSize2;
        focus->TakeDummy(*made, row);
        onFinish();
    };
    Building::Load<Building>(look->BuildingModel._String(), nullptr, {focus, take});
}

void BuildingFocus::TakeDummy(Building& made, const BuildingListList& row) {
    // Must not be called without a pending dummy, since the pointer is followed unchecked; the
    // caller has compared it. It is cleared here, so the load counts as done.
    const BuildingDummy dummy = *std::exchange(_focusBuildingDummy, nullptr);
    made.object->SetParent(Land().BuildingRoot());
    made.SetParent(&Land());
    made.DomainIndex = Land().DomainIndex();
    made.BuildingPkey = row.Pkey;
    made.BuildingID = dummyID;
    made.Dummy = 1;
    made.connectType = static_cast<Building::ConnectType>(row.BuildingConnectType);
    // Set before the place is, because `SetBuildingPos` needs the turned footprint to find the
    // corner and to push it inside.
    made.rotateType = dummy.rot;
    // The inverse of the scale read after joining the new parent: a reading of 2 sets 0.5.
    made.object->transform.SetLocalScale(1.0f / made.object->transform.Scale());
    // Parent, id and kind must be set by now: `StartNow` returns at once for id 0, and without a
    // parent it can't place anything.
    made.StartNow();
    made.SetBuildingPos(dummy.pos);
    made.SetRotateType(dummy.rot);
    SetFucusBuilding(&made);
}

// Rows of joined buildings

bool BuildingFocus::CheckNearFocusConnectBuilding() const {
    if (!_FocusBuilding || _FocusBuilding->connectType == Building::ConnectType::None) return false;
    bool isNear = false;
    Land().LoopBuilding([&](const Building& other) {
        // The distances along both axes add up to 1 just for a cell that shares an edge. Seen from
        // (3, 4), (4, 4) is near, but (4, 5) is 2 away. The other's kind isn't asked.
        isNear |= std::abs(other.x - _FocusBuilding->x) + std::abs(other.y - _FocusBuilding->y) == 1;
    });
    return isNear;
}

Building* BuildingFocus::FindAt(int x, int y) const {
    Building* found = nullptr;
    Land().LoopBuilding([&](Building& other) {
        // The loop goes on after a hit, so `!found` keeps the first. Just the smallest cell is
        // compared, which suits joined pieces of one cell.
        if (!found && other.x == x && other.y == y) found = &other;
    });
    return found;
}

Building* BuildingFocus::GetBuildingByConnectTypePos(int connectType, int x, int y) const {
    using enum Building::ConnectType;
    // Turning pieces count as `ConnectBlock`, so both kinds join each other.
    const auto kindOf = [](Building::ConnectType type) { return type == RotateObject ? ConnectBlock : type; };
    Building* found = FindAt(x, y);
    const bool joins = found && kindOf(found->connectType) == kindOf(Building::ConnectType{connectType});
    return joins ? found : nullptr;
}

Building* BuildingFocus::GetBuildingByPkeyPos(int pkey, int x, int y) const {
    Building* found = FindAt(x, y);
    return found && found->BuildingPkey == pkey ? found : nullptr;
}

void BuildingFocus::SelectFocusBuildingList() {
    DropRow();
    if (!_FocusBuilding || _FocusBuilding->connectType == Building::ConnectType::None) return;
    _FocusBuilding->ShowFocusMark(false);

    using enum Building::ConnectType;
    const auto type = _FocusBuilding->connectType;
    const bool joinsItsKind = type == LinkingTile || type == LinkingBlock;
    // The linking kinds join others of their kind, whatever their row; the rest join just pieces
    // with the same key.
    const auto findNext = [&](int x, int y) {
        return joinsItsKind ? GetBuildingByConnectTypePos(static_cast<int>(type), x, y)
                            : GetBuildingByPkeyPos(_FocusBuilding->BuildingPkey, x, y);
    };
    using Row = std::vector<FocusBuildingListData>;
    const auto look = [&](int alongX, int alongY) {
        Row row;
        bool isOpen[] = {true, true};
        // Walks outward one step at a time, both ways at once, and each way closes at its first
        // gap. Two neighbours before and one behind give the offsets -1, 1, -2. The focused
        // building isn't in the result and is added later.
        for (int step = 1; isOpen[0] || isOpen[1]; ++step) {
            for (const int way : {0, 1}) {
                if (!isOpen[way]) continue;
                const int away = way == 0 ? -step : step, x = away * alongX, y = away * alongY;
                Building* next = findNext(_FocusBuilding->x + x, _FocusBuilding->y + y);
                isOpen[way] = next;
                if (next) row.push_back({next, x, y});
            }
        }
        return row;
    };
    Row along = look(1, 0), across = look(0, 1);
    // Just one line is chosen, the longer; at a tie the one along x wins. A building with no
    // neighbours gets back the mark that was taken off above.
    Row& longer = across.size() > along.size() ? across : along;
    if (longer.empty()) return _FocusBuilding->ShowFocusMark(true);
    longer.push_back({_FocusBuilding, 0, 0});
    _FocusBuildingList = std::move(longer);

    const auto [low, high] = Extent();
    // The division drops the fraction, so an even row takes the higher of its two middle pieces.
    // Offsets 0 to 3 give 3 + (-3) / 2 = 2, and the row becomes -2 to 1. The row has no gaps, so a
    // piece lies at that offset.
    const int midX = high.x + (low.x - high.x) / 2, midY = high.y + (low.y - high.y) / 2;
    for (FocusBuildingListData& one : _FocusBuildingList) {
        // Compared before the offset is shifted, since `midX` and `midY` count from the old focus.
        // Afterwards the new focus has the offset (0, 0), on which `MoveRow` and the mark rely.
        if (one._OffsetX == midX && one._OffsetY == midY) {
            _FocusBuilding = one._Building;
            _FocusBuildingID = _FocusBuilding->BuildingID;
        }
        one.AddOffset(-midX, -midY);
    }
    Land().Cursors().OpenPointerGrid_Build();
    UpdateFocusBuildingListMark();
}

// Both ends belong to the row, so its length is high - low + 1: offsets -2 to 1 make 4 cells.
std::pair<GridPosition, GridPosition> BuildingFocus::Extent() const {
    GridPosition low, high;
    for (const FocusBuildingListData& one : _FocusBuildingList) {
        low = {std::min(low.x, one._OffsetX), std::min(low.y, one._OffsetY)};
        high = {std::max(high.x, one._OffsetX), std::max(high.y, one._OffsetY)};
    }
    return {low, high};
}

/// The arrows lie around the whole row.
void BuildingFocus::UpdateFocusBuildingListMark() {
    const auto [low, high] = Extent();
    Building* middle = nullptr;
    for (const FocusBuildingListData& one : _FocusBuildingList) {
        if (one._Building && one._OffsetX == 0 && one._OffsetY == 0) middle = one._Building;
        if (one._Building) one._Building->ShowFocusFloat(true);
    }
    // The arrows belong to the piece at offset (0, 0); without it there is nothing to hang them
    // on.
    if (!middle) return;
    int width = high.x - low.x + 1, depth = high.y - low.y + 1;
    // The sizes are wanted along the turned model's axes, which for an odd quarter turn lie across
    // the land's.
    if (middle->connectType == Building::ConnectType::RotateObject && middle->rotateType % 2 != 0)
        std::swap(width, depth);
    const Quaternion turn = middle->ModelRoot()->transform.LocalRotation();
    // Low and high together are twice the row's midpoint, so the sum counts in half cells: -2 and
    // 1 give -1, half a cell back where a cell is 2 wide. The inverse turn brings this from the
    // land's axes to the model root's.
    const Vector3 place = glm::inverse(turn) * Vector3(high.x + low.x, 0, high.y + low.y);
    middle->ShowFocusMark(false);
    middle->ShowFocusMark(true, {this, [=](BuildingMoveMark* mark) {
                                     mark->Setup(width, depth);
                                     mark->object->transform.SetLocalPosition(place);
                                 }});
}

void BuildingFocus::SetFocusConnectRotation() {
    if (_FocusBuildingList.empty() || !_FocusBuilding) return;
    const GridPosition middle{_FocusBuilding->x, _FocusBuilding->y};
    for (FocusBuildingListData& one : _FocusBuildingList) {
        // Swapping lays the row along the other axis with its middle in place: (-2, 0) becomes (0,
        // -2). A second call brings it back, so the row has two positions, while pieces of kind
        // `RotateObject` go on through all four turns.
        std::swap(one._OffsetX, one._OffsetY);
        one.SetPos(middle.x, middle.y);
        if (one._Building && one._Building->connectType == Building::ConnectType::RotateObject)
            one._Building->SetRotateType(Building::GetNextRotate(one._Building->rotateType));
    }
    Land().Cursors().OpenPointerGrid_Build();
    // The marks come last, because their size and place are taken from the new offsets and the
    // middle piece's new turn.
    UpdateFocusBuildingListMark();
}
