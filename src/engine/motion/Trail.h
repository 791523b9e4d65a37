#pragma once

#include <deque>
#include <optional>

#include "engine/core/Binder.h"
#include "engine/motion/EffectGraphic.h"
#include "engine/motion/EffectMesh.h"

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
    std::string texture;

    void Bind(Binder& bind) override;

protected:
    void Disabled() override { Clear(); }
    void LateUpdate() override;

private:
    std::deque<Point> _points;
    void AddPoint();
    /// Calls `use` with the four corners of each piece, which lies across `toEye`, and its two colours.
    template <class Use>
    void EachPiece(Vector3 toEye, Use use) const;
    void Paint(Painter& painter) const;

    std::optional<Vector3> _last;
    EffectMesh _mesh;
    Ref<EffectGraphic> _picture;
};
