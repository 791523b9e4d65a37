/*
 * Turns its points into knots in world space each frame and leaves the drawing to `Ribbon::Show`.
 */
#include "engine/motion/Line.h"

#include "engine/math/Blend.h"

COMPONENT(Line);

void Line::Bind(Binder& bind) {
    Ribbon::Bind(bind);
    BIND_FIELDS(bind, points);
}

void Line::LateUpdate() {
    std::vector<Knot> knots;
    const float last = static_cast<float>(points.size()) - 1;
    // Three points get the colour shares 0, 0.5 and 1.
    for (const Vector3& point : points)
        knots.push_back({object->transform.PointToWorld(point), width,
                         Lerp(color, endColor, static_cast<float>(knots.size()) / last)});
    Show(std::move(knots));
}
