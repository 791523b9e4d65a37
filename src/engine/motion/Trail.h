#pragma once

#include <deque>
#include <optional>

#include "engine/motion/Ribbon.h"

/// A ribbon behind a moving object.
class Trail : public Ribbon {
public:
    Trail() { endColor.a = 0; }

    struct Point {
        Vector3 place;  // in the world; in the interface, picture pixels
        float age;
    };

    /// Also to be called after a jump, which would leave a ribbon.
    void Clear() {
        _points.clear();
        _last.reset();
    }
    bool HasPoints() const { return !_points.empty(); }
    /// The oldest first.
    const std::deque<Point>& Points() const { return _points; }

    float lifetime = 1;  // of each point, in seconds

    void Bind(Binder& bind) override;

protected:
    void Disabled() override;
    void LateUpdate() override;

private:
    void AddPoint();

    std::deque<Point> _points;
    std::optional<Vector3> _last;
};
