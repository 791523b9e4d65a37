/*
 * Makes a band of four-cornered pieces from a row of knots. `Show` stores the knots and either
 * leaves the drawing to an `EffectGraphic`, which calls `Paint`, or fills a mesh for the world.
 * Both ways use `EachPiece` and differ in the direction to the eye.
 */
#include "engine/motion/Ribbon.h"

#include <algorithm>
#include <array>

#include "engine/math/Blend.h"
#include "engine/math/Direction.h"
#include "engine/render/Camera.h"
#include "engine/ui/Interface.h"

void Ribbon::Bind(Binder& bind) {
    BIND_FIELDS(bind, width, color, endColor, texture);
}

void Ribbon::Disabled() {
    _knots.clear();
    // Without knots `Paint` draws nothing, so painting anew takes the band away.
    if (_picture) Interface::Repaint();
}

void Ribbon::Show(std::vector<Knot> knots) {
    // Compared before the old knots are replaced, so that a band at rest doesn't keep causing
    // repaints.
    const bool changed = knots != _knots;
    _knots = std::move(knots);
    const auto show = [](const Component& effect, Painter& painter) {
        static_cast<const Ribbon&>(effect).Paint(painter);
    };
    if (EffectGraphic::Update(_picture, *this, show, changed)) return;
    const Camera* camera = Camera::Main();
    if (!camera || _knots.size() < 2) return;
    _mesh.Begin();
    EachPiece(-camera->object->transform.Forward(),
              [&](const auto& corners, Color first, Color last) { _mesh.Add(corners, first, last); });
    _mesh.Show(FindTexture(texture, Texture::White()), object->Layer());
}

template <class Use>
void Ribbon::EachPiece(Vector3 toEye, Use use) const {
    // Needs at least one knot, or the subtraction wraps around; both callers return below two.
    const auto last = _knots.size() - 1;
    const auto across = [&](std::size_t i) {
        // An inner knot takes its direction from both neighbours, an end knot from its only one.
        // Two pieces thus share the same edge at their common knot and leave no gap. For a way
        // along x, the eye along z and a width of 4, the edge is (0, -2, 0).
        const Vector3 way = _knots[std::min(i + 1, last)].place - _knots[i > 0 ? i - 1 : 0].place;
        return Normalized(glm::cross(way, toEye)) * (_knots[i].width / 2);
    };
    for (std::size_t i = 0; i < last; ++i) {
        const Knot &a = _knots[i], &b = _knots[i + 1];
        const Vector3 edgeA = across(i), edgeB = across(i + 1);
        use(std::array{a.place - edgeA, a.place + edgeA, b.place + edgeB, b.place - edgeB}, a.color, b.color);
    }
}

void Ribbon::Paint(Painter& painter) const {
    if (_knots.size() < 2) return;
    painter.SetMatrix(Matrix(1));  // its points are places of the picture already
    EachPiece({0, 0, 1}, [&](const auto& corners, Color first, Color last) {
        std::array<Vector2, 4> flat;
        std::copy(corners.begin(), corners.end(), flat.begin());
        // A polygon has one colour, so each piece gets the middle of its two, and the band changes
        // colour in steps here.
        painter.Polygon(flat, {0, 0, 1, 1}, Texture::White(), {0, 0, 1, 1}, Lerp(first, last, 0.5f));
    });
}
