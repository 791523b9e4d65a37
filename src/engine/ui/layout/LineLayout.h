#pragma once

#include "engine/ui/layout/ChildLayout.h"

/// Children one after the other. Those with a `UIRect::Grow` share the room that is left.
class LineLayout : public ChildLayout {
public:
    float Gap() const { return _gap; }
    void SetGap(float gap) { Set(_gap, gap); }

    int GrowingAxis() const override { return _axis; }
    void PlaceChildren() override;
    std::optional<Vector2> SizeOfChildren() const override;
    void Bind(Binder& bind) override;

protected:
    explicit LineLayout(int axis) : _axis(axis) {}

private:
    int _axis;
    float _gap = 0;
};

/// From left to right.
class RowLayout : public LineLayout {
public:
    RowLayout() : LineLayout(0) {}
};

/// From the top down.
class ColumnLayout : public LineLayout {
public:
    ColumnLayout() : LineLayout(1) {}
};
