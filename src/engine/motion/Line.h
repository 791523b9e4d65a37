#pragma once

#include "engine/motion/Ribbon.h"

/// A line through given points, from its first colour to its last: `"Line": { "points": [[0, 0, 0], [80, 40,
/// 0]], "width": 4 }`.
class Line : public Ribbon {
public:
    /// In the object's own space.
    std::vector<Vector3> points;

    void Bind(Binder& bind) override;

protected:
    void LateUpdate() override;
};
