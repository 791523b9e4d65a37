/*
 * Turns the places an object has passed into a ribbon. In the late update the points age, run out
 * at the front of the queue and join at its back, and the rest become knots for `Show`. Disabling
 * empties the queue.
 */
#include "engine/motion/Trail.h"

#include "engine/core/time/Clock.h"
#include "engine/math/Blend.h"

COMPONENT(Trail);

void Trail::Bind(Binder& bind) {
    Ribbon::Bind(bind);
    BIND_FIELDS(bind, lifetime);
}

void Trail::Disabled() {
    Clear();
    Ribbon::Disabled();
}

void Trail::AddPoint() {
    for (Point& point : _points)
        point.age += Clock::Delta();
    while (!_points.empty() && _points.front().age >= lifetime)
        _points.pop_front();

    const Vector3 place = object->transform.Position();
    // Standing still it leaves nothing, so that the trail runs out.
    if (_last && glm::distance(*_last, place) <= width * 0.1f) return;
    // After a clear the first place is only remembered in `_last`; the first point comes with the
    // next move of more than a tenth of the width.
    if (_last) _points.push_back({place, 0});
    _last = place;
}

void Trail::LateUpdate() {
    AddPoint();
    std::vector<Knot> knots;
    for (const Point& point : _points) {
        // At age 0.25 with a lifetime of 1 the knot keeps three quarters of the width.
        const float share = point.age / lifetime;  // it narrows towards its old end
        knots.push_back({point.place, width * (1 - share), Lerp(color, endColor, share)});
    }
    Show(std::move(knots));
}
