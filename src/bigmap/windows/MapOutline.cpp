/*
 * Draws a closed outline of solid bars: SetPoints keeps the corners and asks for a repaint only
 * when they differ, and Paint turns each side into one polygon.
 */
#include "bigmap/windows/MapOutline.h"

#include "engine/core/Binder.h"
#include "engine/ui/UIRect.h"

COMPONENT(MapOutline);

void MapOutline::Bind(Binder& bind) {
    Graphic::Bind(bind);
    BIND_FIELDS(bind, thickness);
}

void MapOutline::SetPoints(const Points& points) {
    if (points == _points) return;
    _points = points;
    Repaint();
}

void MapOutline::Paint(Painter& painter) {
    const Rect room = object->Rect()->LocalRect();
    for (std::size_t i = 0; i < _points.size(); ++i) {
        const Vector2 from = _points[i] + Vector2(room.x, room.y);
        const Vector2 to = _points[(i + 1) % _points.size()] + Vector2(room.x, room.y);
        const float length = glm::distance(from, to);
        if (length <= 0) continue;
        // Both vectors are half the thickness long, so a bar reaches past its two points and fills
        // the corners: (0, 0) to (10, 0) at thickness 2 covers x from -1 to 11, y from -1 to 1.
        const Vector2 along = (to - from) * (thickness / 2 / length), across(-along.y, along.x);
        const std::array corners{from - along - across, to + along - across, to + along + across,
                                 from - along + across};
        painter.Polygon(corners, {0, 0, 1, 1}, nullptr, {0, 0, 1, 1}, GetColor());
    }
}
