/*
 * Builds simple shapes of size 1 as lists of flat faces, and cuts away the part of a face that
 * another one covers. MakeShape picks a builder by name; the cylinder, the cone and the ball all
 * go through Turned, which joins the rings that Ring makes. Uncovered stands apart and cuts with
 * Beyond, once for each edge of the cover. Nothing is kept between calls, but the order of corners
 * matters throughout, because it tells a face's front from its back.
 */
#include "engine/render/gl/Shapes.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

#include <glm/geometric.hpp>

namespace {

/// Points around the middle, clockwise as seen from above.
Face Ring(int sides, float radius, float height) {
    Face ring;
    for (int i = 0; i < sides; ++i) {
        // The half step lays the sides of a ring of four along the axes: its first corner is at 45
        // degrees, which for a radius of 0.5 is x = z = 0.354.
        const float angle =
            (static_cast<float>(i) + 0.5f) / static_cast<float>(sides) * 2 * std::numbers::pi_v<float>;
        ring.push_back({std::sin(angle) * radius, height, std::cos(angle) * radius});
    }
    return ring;
}

// Turns the front to the other side, as the foot of a solid needs, which faces down.
Face Reversed(Face face) {
    std::reverse(face.begin(), face.end());
    return face;
}

/// Joins rings from the bottom up; a ring of radius 0 is a point.
std::vector<Face> Turned(int sides, const std::vector<Vector2>& radiusAndHeight) {
    std::vector<Face> faces;
    for (std::size_t k = 0; k + 1 < radiusAndHeight.size(); ++k) {
        const Vector2 low = radiusAndHeight[k], high = radiusAndHeight[k + 1];
        const Face under = Ring(sides, low.x, low.y), over = Ring(sides, high.x, high.y);
        for (int i = 0; i < sides; ++i) {
            const int next = (i + 1) % sides;
            // A quad would have two equal corners where a ring is a point, so triangles are made
            // there. The test is for exactly 0, so callers must pass that for a point.
            if (high.x == 0)
                faces.push_back({under[i], under[next], over[i]});
            else if (low.x == 0)
                faces.push_back({under[i], over[next], over[i]});
            else
                faces.push_back({under[i], under[next], over[next], over[i]});
        }
    }
    // Open ends are closed, points need no lid: with 6 sides a cylinder has 6 + 2 faces and a cone
    // 6 + 1. The profile must not be empty.
    if (radiusAndHeight.front().x > 0)
        faces.push_back(Reversed(Ring(sides, radiusAndHeight.front().x, radiusAndHeight.front().y)));
    if (radiusAndHeight.back().x > 0)
        faces.push_back(Ring(sides, radiusAndHeight.back().x, radiusAndHeight.back().y));
    return faces;
}

std::vector<Face> Ball(int sides) {
    // About half as many rings as sides keeps the faces roughly even: 8 sides give 4 steps from
    // pole to pole, at heights 0, 0.146, 0.5, 0.854 and 1.
    const int rings = std::max((sides + 1) / 2, 3);
    std::vector<Vector2> profile;
    for (int i = 0; i <= rings; ++i) {
        const float angle = static_cast<float>(i) / static_cast<float>(rings) * std::numbers::pi_v<float>;
        // The sine of a rounded pi isn't exactly 0, and Turned would then take the top for a tiny
        // ring with a lid.
        const bool pole = i == 0 || i == rings;
        profile.push_back({pole ? 0 : std::sin(angle) / 2, (1 - std::cos(angle)) / 2});
    }
    return Turned(sides, profile);
}

std::vector<Face> Box() {
    const float h = 0.5f;
    return {
        {{-h, 0, -h}, {-h, 1, -h}, {h, 1, -h}, {h, 0, -h}}, {{h, 0, h}, {h, 1, h}, {-h, 1, h}, {-h, 0, h}},
        {{-h, 0, h}, {-h, 1, h}, {-h, 1, -h}, {-h, 0, -h}}, {{h, 0, -h}, {h, 1, -h}, {h, 1, h}, {h, 0, h}},
        {{-h, 1, -h}, {-h, 1, h}, {h, 1, h}, {h, 1, -h}},   {{-h, 0, h}, {-h, 0, -h}, {h, 0, -h}, {h, 0, h}}};
}

// The ridge runs along z at x = 0, between two gables.
std::vector<Face> Roof() {
    const float h = 0.5f;
    return {{{-h, 0, -h}, {0, 1, -h}, {h, 0, -h}},
            {{h, 0, h}, {0, 1, h}, {-h, 0, h}},
            {{-h, 0, h}, {0, 1, h}, {0, 1, -h}, {-h, 0, -h}},
            {{h, 0, -h}, {0, 1, -h}, {0, 1, h}, {h, 0, h}},
            {{-h, 0, h}, {-h, 0, -h}, {h, 0, -h}, {h, 0, h}}};
}

std::vector<Face> Plane(int cells) {
    std::vector<Face> faces;
    const auto at = [&](int i) { return static_cast<float>(i) / static_cast<float>(cells) - 0.5f; };
    const auto add = [&](int x, int z) {
        faces.push_back(
            {{at(x), 0, at(z)}, {at(x), 0, at(z + 1)}, {at(x + 1), 0, at(z + 1)}, {at(x + 1), 0, at(z)}});
    };
    constexpr int patch =
        8;  // neighbours lie together: meshes are drawn in patches of so many cells each way
    // With 20 cells the patches start at 0, 8 and 16, and the last is only 4 wide.
    for (int left = 0; left < cells; left += patch)
        for (int near = 0; near < cells; near += patch)
            for (int x = left; x < std::min(left + patch, cells); ++x)
                for (int z = near; z < std::min(near + patch, cells); ++z)
                    add(x, z);
    return faces;
}

/// The part of a flat face that lies on that side of a line to which `away` points.
Face Beyond(const Face& face, Vector3 start, Vector3 away) {
    Face part;
    for (std::size_t i = 0; i < face.size(); ++i) {
        const Vector3 here = face[i], next = face[(i + 1) % face.size()];
        // Distances from the line, scaled by the length of `away`; their signs tell the sides
        // apart.
        const float before = glm::dot(here - start, away), after = glm::dot(next - start, away);
        if (before >= 0) part.push_back(here);
        // Distances of 2 and -1 put the new corner two thirds of the way along. A corner right on
        // the line makes the product 0 and so isn't added twice.
        if (before * after < 0) part.push_back(glm::mix(here, next, before / (before - after)));
    }
    return part;
}

}  // namespace

// Each edge of the cover splits off what lies outside it as a finished piece, and the rest goes on
// to the next edge. What is left at the end lies under the cover and is dropped. A 4 by 4 cover in
// the middle of a 10 by 10 face, without a margin, leaves pieces of 30, 21, 21 and 12, together
// 84. The cover must be convex and clockwise from above.
std::vector<Face> Uncovered(const Face& face, const Face& cover, float margin) {
    std::vector<Face> left;
    Face rest = face;
    for (std::size_t i = 0; i < cover.size(); ++i) {
        const Vector3 along = cover[(i + 1) % cover.size()] - cover[i];
        // Points out of a clockwise cover. Having no height, it makes the cuts upright, whatever
        // the slope of either face.
        const Vector3 out = glm::normalize(Vector3(-along.z, 0, along.x));
        const Vector3 start = cover[i] - out * margin;
        Face outside = Beyond(rest, start, out);
        rest = Beyond(rest, start, -out);
        // The pieces so far are given up for the uncut face, which covers the same area.
        if (rest.size() < 3) return {face};  // they don't meet
        if (outside.size() >= 3) left.push_back(std::move(outside));
    }
    return left;
}

// `sides` matters only to the round shapes and `cells` only to the plane.
std::vector<Face> MakeShape(std::string_view kind, int sides, int cells) {
    if (kind == "box") return Box();
    if (kind == "roof") return Roof();
    if (kind == "cylinder") return Turned(sides, {{0.5f, 0}, {0.5f, 1}});
    if (kind == "cone") return Turned(sides, {{0.5f, 0}, {0, 1}});
    if (kind == "ball") return Ball(sides);
    if (kind == "plane") return Plane(cells);
    if (kind == "disc") return {Ring(sides, 0.5f, 0)};
    if (kind == "blade") return {{{-0.5f, 0, 0}, {0, 1, 0}, {0.5f, 0, 0}}};
    return {};
}
