/*
 * Turns points of the unit square into directions about a normal, and adds small helpers for
 * areas, blends and bounds. Both forms of ImportanceSampling first take a point on the half sphere
 * about +z, then lay its coordinates along a tangent, a third direction and the normal. Nothing
 * here keeps state, so equal input gives equal directions.
 */
#include "render/occlusion/CommonFunction.h"

#include <cmath>
#include <numbers>

#include "common/random/UniformDistribution.h"
#include "engine/math/Blend.h"
#include "engine/render/Mesh.h"

namespace CommonFunction {

float RadicalInverse_VdC(std::uint32_t bits) {
    return UniformDistribution::RadicalInverse_Vdc(bits);
}
Vector2 Hammersley2D(std::uint32_t i, std::uint32_t n) {
    return UniformDistribution::Hammersley2D(i, n);
}

static Vector3 OnSphere(float z, float turn) {
    // Rounding can bring z * z just above 1, and the root of a negative number would be NaN.
    const float radius = std::sqrt(std::max(1 - z * z, 0.0f)), angle = 2 * std::numbers::pi_v<float> * turn;
    return {radius * std::cos(angle), radius * std::sin(angle), z};
}
Vector3 HemisphereSample_Uniform(Vector2 xi) {
    return OnSphere(1 - xi.x, xi.y);
}
Vector3 HemisphereSample_Cos(Vector2 xi) {
    // The root crowds the points near the middle: xi.x = 0.5 gives a height of 0.71, where the
    // even form gives 0.5.
    return OnSphere(std::sqrt(1 - xi.x), xi.y);
}

Vector3 ImportanceSampling(Vector2 xi, Vector3 normal, bool useCos) {
    const Vector3 sample = useCos ? HemisphereSample_Cos(xi) : HemisphereSample_Uniform(xi);
    // A normal along z has no cross product with z to speak of, so x takes its place there.
    const Vector3 up = std::abs(normal.z) < 0.999f ? Vector3(0, 0, 1) : Vector3(1, 0, 0);
    const Vector3 tangent = glm::cross(up, normal), third = glm::cross(normal, tangent);
    return tangent * sample.x + third * sample.y + normal * sample.z;
}

Vector3 ImportanceSampling(Vector2 xi, Vector3 normal, Vector4 tangent) {
    const Vector3 sample = HemisphereSample_Cos(xi), along(tangent);
    return along * sample.x + glm::cross(normal, along) * tangent.w * sample.y + normal * sample.z;
}

float DistanceAttenuate(float x) {
    return 1 - std::exp(x);
}

float TriangleArea(Vector3 a, Vector3 b, Vector3 c) {
    return glm::length(glm::cross(b - a, c - a)) / 2;
}
float TriangleArea(Vector2 a, Vector2 b, Vector2 c) {
    return std::abs(c.x * (a.y - b.y) + a.x * (b.y - c.y) + b.x * (c.y - a.y)) / 2;
}

Vector3 Vector3LerpNoAlloc(Vector3 left, Vector3 right, float t) {
    return Lerp(left, right, t);
}

void CalculateMeshBounds(const MeshData& mesh, Vector3& center, Vector3& min, Vector3& max) {
    Bounds bounds;
    for (const Vector3& position : mesh.positions)
        bounds.Add(position);
    min = bounds.min;
    max = bounds.max;
    center = (min + max) / 2.0f;
}

}  // namespace CommonFunction
