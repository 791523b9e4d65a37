#pragma once

#include <array>

#include "engine/ui/Graphic.h"

/// Four lines from point to point, and back to the first.
class MapOutline : public Graphic {
public:
    using Points = std::array<Vector2, 4>;
    /// In its own units, from its lower left corner.
    void SetPoints(const Points& points);

    void Paint(Painter& painter) override;
    void Bind(Binder& bind) override;

private:
    float thickness = 2;
    Points _points{};
};
