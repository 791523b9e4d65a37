#include "engine/motion/Trail.h"

#include "engine/core/Clock.h"
#include "engine/ui/UIRect.h"

COMPONENT(Trail);

void Trail::Bind(Binder& bind) {
    BIND_FIELDS(bind, width, lifetime, color, endColor);
}

void Trail::LateUpdate() {
    for (Point& point : _points)
        point.age += Clock::Delta();
    while (!_points.empty() && _points.front().age >= lifetime)
        _points.pop_front();

    const UIRect* rect = object->Rect();
    const Vector3 place = rect ? Vector3(rect->ScreenRect().Center(), 0) : object->transform.Position();
    // Standing still it leaves nothing, so that the trail runs out.
    if (_last && glm::distance(*_last, place) <= width * 0.1f) return;
    if (_last) _points.push_back({place, 0});
    _last = place;
}
