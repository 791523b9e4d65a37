#pragma once

#include <deque>
#include <optional>

#include "engine/core/Binder.h"

/// A ribbon behind a moving object.
class Trail : public Component {
public:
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

    float width = 1;
    float lifetime = 1;  // of each point, in seconds
    Color color{1, 1, 1, 1}, endColor{1, 1, 1, 0};

    void Bind(Binder& bind) override;

protected:
    void Disabled() override { Clear(); }
    void LateUpdate() override;

private:
    std::deque<Point> _points;
    std::optional<Vector3> _last;
};
