#pragma once

#include "engine/ui/layout/ChildLayout.h"

/// Children in cells of one size, row by row from the top left.
class GridLayout : public ChildLayout {
public:
    Vector2 Cell() const { return _cell; }
    void SetCell(Vector2 size) { Set(_cell, size); }
    Vector2 Gap() const { return _gap; }
    void SetGap(Vector2 gap) { Set(_gap, gap); }
    /// 0: as many as the width holds.
    int Columns() const { return _columns; }
    void SetColumns(int columns) { Set(_columns, columns); }

    bool SizesChildren() const override { return true; }
    void PlaceChildren() override;
    std::optional<Vector2> SizeOfChildren() const override;
    void Bind(Binder& bind) override;

private:
    int ColumnsFor(int children) const;
    Vector2 SizeOf(int columns, int rows) const;

    Vector2 _cell{100, 100};
    Vector2 _gap{0, 0};
    int _columns = 0;
};
