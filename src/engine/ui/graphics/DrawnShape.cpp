/*
 * Reads a shape as a chain of points with a radius and paints it one row of pixels at a time. The
 * constructor reads the points, smooths them if asked and takes the box around them for the
 * colour's run. `Paint` turns the signed distance from `Distance` into cover and blends by it.
 * Nothing changes after construction, so painting needs no order beyond that of the shapes
 * themselves.
 */
#include "engine/ui/graphics/DrawnShape.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/core/Binder.h"
#include "engine/math/Blend.h"
#include "engine/system/Json.h"

namespace {

template <class T>
T Member(const Json& from, const char* name, T value) {
    if (const Json* member = MemberOf(from, name)) ReadValue(*member, value);
    return value;
}

/// Squared: a root for each line of a shape would take half of the time.
float DistanceToLine(Vector2 place, Vector2 from, Vector2 to) {
    const Vector2 along = to - from, away = place - from;
    const float length = glm::dot(along, along);
    // The share is clamped so that beyond an end the end itself counts. Two equal points have
    // length 0 and are measured as one point, without a division by zero.
    const float share = length > 0 ? std::clamp(glm::dot(away, along) / length, 0.0f, 1.0f) : 0;
    const Vector2 rest = away - along * share;
    return glm::dot(rest, rest);
}

}  // namespace

DrawnShape::DrawnShape(const Json& description) {
    ReadPoints(description);
    if (Member(description, "smooth", false)) Smooth();
    _ring = Member(description, "ring", _ring);
    // `Paint` divides by this width, so it must stay above 0.
    _soft = std::max(Member(description, "soft", _soft), 0.01f);
    _cuts = Member(description, "cut", _cuts);
    _top = Member(description, "color", Color{1, 1, 1, 1});
    _bottom = Member(description, "bottom", _top);
    _from = _to = _points[0];
    for (const Vector2& point : _points) {
        _from = glm::min(_from, point);
        _to = glm::max(_to, point);
    }
    // The radius widens the box, so the colours run over the visible height and not just between
    // the points.
    _from -= _radius;
    _to += _radius;
}

void DrawnShape::ReadPoints(const Json& description) {
    const float round = Member(description, "round", 0.0f);
    if (const Json* dot = MemberOf(description, "dot")) {
        Vector3 read;
        ReadValue(*dot, read);
        _points = {Vector2(read)};
        _radius = read.z;
    } else if (const Json* box = MemberOf(description, "box")) {
        Vector4 read;
        ReadValue(*box, read);
        // The corners move inwards by `round` and the radius adds it again. A box of 20 by 10 with
        // `round` 3 has its points at ±7 and ±2 and still measures 20 by 10.
        const Vector2 middle(read), reach(read.z / 2 - round, read.w / 2 - round);
        _points = {middle - reach, middle + Vector2(reach.x, -reach.y), middle + reach,
                   middle + Vector2(-reach.x, reach.y)};
        _radius = round;
        _closed = true;
    } else {
        const Json* line = MemberOf(description, "line");
        const Json* list = line ? line : MemberOf(description, "area");
        if (!list || ElementCount(*list) < 4 || ElementCount(*list) % 2)
            throw std::runtime_error("a shape needs a dot, a box, a line or an area");
        for (std::size_t i = 0; i < ElementCount(*list); i += 2)
            _points.emplace_back(ElementAt(*list, i).get<float>(), ElementAt(*list, i + 1).get<float>());
        _closed = !line;
        _radius = round;
    }
}

/// Puts points on a curve through the given ones.
void DrawnShape::Smooth() {
    constexpr int steps = 8;
    const std::vector<Vector2> given = std::move(_points);
    const int count = static_cast<int>(given.size());
    // Neighbours beyond the ends: a closed chain wraps around, an open one repeats its end point.
    const auto point = [&](int i) {
        return given[static_cast<std::size_t>(_closed ? (i + count) % count : std::clamp(i, 0, count - 1))];
    };
    _points.clear();
    for (int i = 0; i < (_closed ? count : count - 1); ++i) {
        const Vector2 from = point(i), to = point(i + 1);
        // A point given twice makes a piece without length. Skipping it keeps the corner, as the
        // slopes on either side then come from their own side only.
        if (from == to) continue;
        const Vector2 leaving = (to - point(i - 1)) * 0.5f, arriving = (point(i + 2) - from) * 0.5f;
        // Each piece leaves out its end, which is the next one's start. Three points of an open
        // line become 2 * 8 + 1 = 17.
        for (int step = 0; step < steps; ++step) {
            const float t = static_cast<float>(step) / steps, t2 = t * t, t3 = t2 * t;
            _points.push_back(from * (2 * t3 - 3 * t2 + 1) + leaving * (t3 - 2 * t2 + t) +
                              to * (3 * t2 - 2 * t3) + arriving * (t3 - t2));
        }
    }
    if (!_closed) _points.push_back(given.back());
}

float DrawnShape::Distance(Vector2 place) const {
    // Covers the disc, whose single point has no line for the loop below.
    float distance = DistanceToLine(place, _points[0], _points[0]);
    bool inside = false;
    for (std::size_t i = 0; i + (_closed ? 0 : 1) < _points.size(); ++i) {
        const Vector2 from = _points[i], to = _points[(i + 1) % _points.size()];
        distance = std::min(distance, DistanceToLine(place, from, to));
        // Each edge crossed to the right of the place flips `inside`. The test of both heights
        // leaves out level edges, so the division below never meets a zero.
        if (_closed && (from.y > place.y) != (to.y > place.y) &&
            place.x < from.x + (to.x - from.x) * (place.y - from.y) / (to.y - from.y))
            inside = !inside;
    }
    distance = (inside ? -1.0f : 1.0f) * std::sqrt(distance) - _radius;
    // A ring lies half on each side of the edge: radius 14 with ring 2.5 covers from 12.75 to
    // 15.25.
    return _ring > 0 ? std::abs(distance) - _ring / 2 : distance;
}

void DrawnShape::Paint(Vector2 place, std::span<Color> row) const {
    const float down = std::clamp((_to.y - place.y) / std::max(_to.y - _from.y, 0.01f), 0.0f, 1.0f);
    const Color own = Lerp(_top, _bottom, down);
    float cover = 0;
    float sure = 0;  // for so many pixels more: the distance changes by no more than the way
    for (Color& pixel : row) {
        if (sure >= 1) {
            --sure;
        } else {
            const float distance = Distance(place);
            const float covered = std::clamp(0.5f - distance / _soft, 0.0f, 1.0f);
            cover = _soft > 2 ? covered * covered * (3 - 2 * covered) : covered;
            // At distance 10 with a soft edge of 1 this gives 9.5, so the next nine pixels take
            // the same cover. Within the soft edge it is negative and the next pixel is measured
            // again.
            sure = std::abs(distance) - _soft / 2;
        }
        // Stepped before the branches below, since they may leave the loop's body early.
        ++place.x;
        if (cover == 0 && pixel.a > 0) continue;
        if (_cuts) {
            pixel.a *= 1 - cover;
            continue;
        }
        // Half cover of an opaque colour over a pixel of alpha 0.5 gives 0.5 + 0.25 = 0.75, and
        // the new colour's share is two thirds.
        const float alpha = cover * own.a, below = pixel.a * (1 - alpha), sum = alpha + below;
        // A clear pixel has the colour of its shape too, else edges turn dark when the sprite is scaled.
        const float share = sum > 0 ? alpha / sum : 1;
        pixel = Lerp(pixel, own, share);
        pixel.a = sum;
    }
}
