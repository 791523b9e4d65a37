#pragma once

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

// The world is left-handed: x right, y up, z forward. In the interface y is up as well.
using Vector2 = glm::vec2;
using Vector3 = glm::vec3;
using Vector4 = glm::vec4;

/// Red, green, blue and alpha, 0 to 1.
struct Color {
    float r = 0, g = 0, b = 0, a = 1;

    friend bool operator==(const Color&, const Color&) = default;
};

/// A rectangle by its lower left corner and its size.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    Vector2 Center() const { return {x + width / 2, y + height / 2}; }
    bool Contains(Vector2 point) const {
        return point.x >= x && point.x < x + width && point.y >= y && point.y < y + height;
    }
    friend bool operator==(const Rect&, const Rect&) = default;
};
