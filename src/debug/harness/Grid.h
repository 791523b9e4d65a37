#pragma once

#include <vector>

#include "native/NativeComponent.h"

/// A field of cells on which runners find their ways: for trying how many of them the game library can lead.
/// A click names the cell that it hits.
class GridTerrain : public NativeComponent {
public:
    static GridTerrain* Instance() { return _instance; }

    int _Raw = 5, _Col = 5;  // rows go along x, columns along z
    float _GridSize = 1;
    bool _ShowGridBase = true;
    float _gridAlpha = 0.5f;
    Ref<Object> _Terrain, _RunnerBase, _blockBrush;

    /// Below 0 that many go, the last ones first.
    static void AddRunner(int count);
    static int GetRunnerCount();

    Vector3 GridToPos(int row, int column) const;
    void PosToGrid(Vector3 place, int& row, int& column) const;
    /// Puts each `GridObject` below it onto the cells.
    void SnapGrid();

    /// Called by the library.
    void TestUpdate(std::int32_t TestInt, float TestFloat);

    void Bind(Binder& bind) override;

protected:
    void Start() override;
    void Update() override;

private:
    void Pick();

    static inline Ref<GridTerrain> _instance;
    Ref<Object> _RunnerRoot;
};

/// Something that stands on cells of the terrain, in the runners' way.
class GridObject : public NativeComponent {
public:
    int _Raw = 1, _Col = 1;        // cells
    int _PosRaw = 0, _PosCol = 0;  // the first of them
    Ref<Object> _model;

    void SnapPosition(const GridTerrain& terrain);

    void Bind(Binder& bind) override;
};

/// A runner. The library moves it.
class GridNavigation : public NativeComponent {};
