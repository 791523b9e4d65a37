/*
 * Lays out the test field with two mappings, from cell to centre and from place to cell, which
 * SnapPosition chains to move an object onto its cell. Start makes the runners' parent before it
 * sets the instance through which the static runner methods work; until then they add nothing and
 * count 0. A press sends a ray into the scene and has the library name the cell that was hit.
 */
#include "debug/harness/Grid.h"

#include <cmath>

#include "engine/core/Binder.h"
#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "native/TNativeStruct.h"

COMPONENT(GridTerrain);
COMPONENT(GridObject);
COMPONENT(GridNavigation);

REACHED_BY_LIBRARY(GridTerrain) {
    table.Member("_Raw", &GridTerrain::_Raw);
    table.Member("_Col", &GridTerrain::_Col);
    table.Member("_GridSize", &GridTerrain::_GridSize);
    table.Function("TestUpdate", &GridTerrain::TestUpdate);
}
REACHED_BY_LIBRARY(GridObject) {
    table.Member("_Raw", &GridObject::_Raw);
    table.Member("_Col", &GridObject::_Col);
    table.Member("_PosRaw", &GridObject::_PosRaw);
    table.Member("_PosCol", &GridObject::_PosCol);
}

void GridTerrain::Bind(Binder& bind) {
    BIND_FIELDS(bind, _Raw, _Col, _GridSize, _ShowGridBase, _gridAlpha, _Terrain, _RunnerBase, _blockBrush);
}

void GridTerrain::Start() {
    _RunnerRoot = Object::Create("RunnerRoot", object);
    _instance = this;
    SnapGrid();
    NativeComponent::Start();
}

void GridTerrain::Update() {
    if (Input::WentDown()) Pick();
    NativeComponent::Update();
}

void GridTerrain::Pick() {
    const Camera* camera = Camera::Main();
    constexpr float far = 1000;
    const auto hit =
        camera ? Physics::Raycast(camera->ScreenToRay(Input::PointerPosition()), far) : std::nullopt;
    if (!hit) return;
    // The library takes the place from this struct and leaves row and column in it, so both are
    // read after the call.
    auto& cell = TNativeStruct<Vector3, std::int32_t, std::int32_t>::Set(hit->point, 0, 0);
    DoNativeFunctionInOut("PosToGrid", cell);
    Log::Info("Pick Grid : {},{}", cell.v1, cell.v2);
}

void GridTerrain::TestUpdate(std::int32_t TestInt, float TestFloat) {
    Log::Info("TestUpdate_TestInt={}", TestInt);
    Log::Info("TestUpdate_TestFloat={}", TestFloat);
}

// Cells

Vector3 GridTerrain::GridToPos(int row, int column) const {
    // Centres the field on its object: with 5 rows of size 1, row 0 lies at x = -2 and row 4 at x
    // = 2.
    const Vector3 cell(static_cast<float>(row) - static_cast<float>(_Raw - 1) / 2, 0,
                       static_cast<float>(column) - static_cast<float>(_Col - 1) / 2);
    return object->transform.Position() + cell * _GridSize;
}

void GridTerrain::PosToGrid(Vector3 place, int& row, int& column) const {
    const Vector3 away = (place - object->transform.Position()) / _GridSize;
    // Adds half the count to measure from the field's edge: with 5 rows of size 1, x = -2 gives
    // 2.5 - 2 = 0.5 and so row 0. Places outside aren't clamped: x = -2.6 gives row -1, which a
    // cast without floor would turn into 0.
    row = static_cast<int>(std::floor(away.x + static_cast<float>(_Raw) / 2));
    column = static_cast<int>(std::floor(away.z + static_cast<float>(_Col) / 2));
}

void GridTerrain::SnapGrid() {
    for (GridObject* one : object->GetAllBelow<GridObject>(true))
        one->SnapPosition(*this);
}

void GridObject::Bind(Binder& bind) {
    BIND_FIELDS(bind, _Raw, _Col, _model);
}

void GridObject::SnapPosition(const GridTerrain& terrain) {
    terrain.PosToGrid(object->transform.Position(), _PosRaw, _PosCol);
    object->transform.SetPosition(terrain.GridToPos(_PosRaw, _PosCol));
    // The object itself sits on its first cell, so the model moves on by half of the others: 3
    // rows of size 1 shift it by 1 along x.
    const Vector3 beyond(static_cast<float>(_Raw - 1), 0, static_cast<float>(_Col - 1));
    if (_model) _model->transform.SetLocalPosition(beyond * terrain._GridSize / 2.0f);
}

// Runners

void GridTerrain::AddRunner(int count) {
    GridTerrain* terrain = Instance();
    if (!terrain || !terrain->_RunnerBase) return;
    for (int i = 0; i < count; ++i) {
        Object* runner = terrain->_RunnerBase->Clone(terrain->_RunnerRoot);
        runner->SetActive(true);
    }
    // A positive count makes the minimum negative, so nothing goes. For -3 with 2 runners it is 2.
    for (int left = std::min(-count, GetRunnerCount()); left > 0; --left)
        terrain->_RunnerRoot->Child(GetRunnerCount() - 1)->Destroy();
}

int GridTerrain::GetRunnerCount() {
    return Instance() && Instance()->_RunnerRoot ? Instance()->_RunnerRoot->ChildCount() : 0;
}
