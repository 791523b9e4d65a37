#include "engine/motion/Trail.h"

#include <algorithm>
#include <array>

#include "engine/core/time/Clock.h"
#include "engine/math/Blend.h"
#include "engine/math/Direction.h"
#include "engine/render/Camera.h"

COMPONENT(Trail);

void Trail::Bind(Binder& bind) {
    BIND_FIELDS(bind, width, lifetime, color, endColor, texture);
}

void Trail::AddPoint() {
    for (Point& point : _points)
        point.age += Clock::Delta();
    while (!_points.empty() && _points.front().age >= lifetime)
        _points.pop_front();

    const Vector3 place = object->transform.Position();
    // Standing still it leaves nothing, so that the trail runs out.
    if (_last && glm::distance(*_last, place) <= width * 0.1f) return;
    if (_last) _points.push_back({place, 0});
    _last = place;
}

void Trail::LateUpdate() {
    AddPoint();
    const auto show = [](const Component& effect, Painter& painter) {
        static_cast<const Trail&>(effect).Paint(painter);
    };
    if (EffectGraphic::Update(_picture, *this, show, HasPoints())) return;
    const Camera* camera = Camera::Main();
    if (!camera || _points.size() < 2) return;
    _mesh.Begin();
    EachPiece(-camera->object->transform.Forward(),
              [&](const auto& corners, Color first, Color last) { _mesh.Add(corners, first, last); });
    _mesh.Show(FindTexture(texture, Texture::White()), object->Layer());
}

template <class Use>
void Trail::EachPiece(Vector3 toEye, Use use) const {
    const auto last = _points.size() - 1;
    const auto across = [&](std::size_t i) {
        const Vector3 way = _points[std::min(i + 1, last)].place - _points[i > 0 ? i - 1 : 0].place;
        const float share = 1 - _points[i].age / lifetime;  // it narrows towards its old end
        return Normalized(glm::cross(way, toEye)) * (width / 2 * share);
    };
    for (std::size_t i = 0; i < last; ++i) {
        const Point &a = _points[i], &b = _points[i + 1];
        const Vector3 edgeA = across(i), edgeB = across(i + 1);
        use(std::array{a.place - edgeA, a.place + edgeA, b.place + edgeB, b.place - edgeB},
            Lerp(color, endColor, a.age / lifetime), Lerp(color, endColor, b.age / lifetime));
    }
}

void Trail::Paint(Painter& painter) const {
    if (_points.empty()) return;
    painter.SetMatrix(Matrix(1));  // its points are places of the picture already
    EachPiece({0, 0, 1}, [&](const auto& corners, Color first, Color last) {
        std::array<Vector2, 4> flat;
        std::copy(corners.begin(), corners.end(), flat.begin());
        painter.Polygon(flat, {0, 0, 1, 1}, Texture::White(), {0, 0, 1, 1}, Lerp(first, last, 0.5f));
    });
}
