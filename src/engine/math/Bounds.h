#pragma once

#include <limits>

#include <glm/common.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vector_relational.hpp>

#include "engine/math/Vector.h"

/// The smallest upright box around something. New ones are empty and grow with what is added.
struct Bounds {
    Vector3 min = Vector3(std::numeric_limits<float>::max());
    Vector3 max = Vector3(std::numeric_limits<float>::lowest());

    bool IsEmpty() const { return min.x > max.x; }
    Vector3 Center() const { return (min + max) * 0.5f; }
    Vector3 Size() const { return max - min; }
    bool Meets(const Bounds& other) const {
        return glm::all(glm::lessThanEqual(min, other.max)) && glm::all(glm::lessThanEqual(other.min, max));
    }

    void Add(Vector3 point) {
        min = glm::min(min, point);
        max = glm::max(max, point);
    }
    void Add(const Bounds& other) {
        min = glm::min(min, other.min);
        max = glm::max(max, other.max);
    }

    /// The upright box around this one after it was moved, turned and scaled.
    Bounds Moved(const glm::mat4& matrix) const {
        if (IsEmpty()) return *this;
        const Vector3 half = Size() * 0.5f;
        const Vector3 center(matrix * Vector4(Center(), 1));
        const Vector3 reach = glm::abs(Vector3(matrix[0])) * half.x + glm::abs(Vector3(matrix[1])) * half.y +
                              glm::abs(Vector3(matrix[2])) * half.z;
        return {center - reach, center + reach};
    }
};
