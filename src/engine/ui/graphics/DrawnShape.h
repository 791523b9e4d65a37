#pragma once

#include <span>
#include <vector>

#include "engine/math/Vector.h"
#include "engine/system/JsonFwd.h"

/// A shape of an interface sprite, as distance from its edge: that gives clean edges, rings and soft shadows
/// alike. Every shape is a chain of points with a radius around it: a disc has one point, a line two.
class DrawnShape {
public:
    /// Throws `std::runtime_error` when the description makes no sense.
    explicit DrawnShape(const Json& description);

    /// Lays the shape's colour over what the pixels of a row hold. The place is that of the first.
    void Paint(Vector2 place, std::span<Color> row) const;

private:
    void ReadPoints(const Json& description);
    void Smooth();
    float Distance(Vector2 place) const;

    std::vector<Vector2> _points;
    bool _closed = false;
    float _radius = 0;
    float _ring = 0;  // 0: filled
    float _soft = 1;
    bool _cuts = false;
    Color _top, _bottom;
    Vector2 _from, _to;  // the box around it: from its top to its bottom the colour changes
};
