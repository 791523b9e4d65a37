#pragma once

#include <cstdint>
#include <limits>

#include "engine/math/Rotation.h"

struct MeshData;

/// Sampling and vector helpers of whoever bakes light.
namespace CommonFunction {

inline constexpr float Epsilon = 0.01f, SqrEpsilon = 0.0001f, AreaEpsilon = 0.0001f;
inline constexpr Vector3 Vector3_One{1, 1, 1}, Vector3_Zero{0, 0, 0},
    Vector3_Max{std::numeric_limits<float>::max()}, Vector3_Min{std::numeric_limits<float>::lowest()};

float RadicalInverse_VdC(std::uint32_t bits);
Vector2 Hammersley2D(std::uint32_t i, std::uint32_t n);

// From a point of the unit square to one of the half sphere about +z: evenly, or more of them near the middle
Vector3 HemisphereSample_Uniform(Vector2 xi);
Vector3 HemisphereSample_Cos(Vector2 xi);
/// The same about a normal.
Vector3 ImportanceSampling(Vector2 xi, Vector3 normal, bool useCos);
/// With a tangent whose fourth number says on which side the third direction lies.
Vector3 ImportanceSampling(Vector2 xi, Vector3 normal, Vector4 tangent);
float DistanceAttenuate(float x);

float TriangleArea(Vector3 a, Vector3 b, Vector3 c);
float TriangleArea(Vector2 a, Vector2 b, Vector2 c);

inline void Vector3AddNoAlloc(Vector3& left, Vector3 right) {
    left += right;
}
inline void Vector3ScaleNoAlloc(Vector3& left, Vector3 right) {
    left *= right;
}
/// The share is held between 0 and 1.
Vector3 Vector3LerpNoAlloc(Vector3 left, Vector3 right, float t);
inline Vector4 MatrixMultiPoint(const Matrix& mat, Vector3 point) {
    return mat * Vector4(point, 1);
}
void CalculateMeshBounds(const MeshData& mesh, Vector3& center, Vector3& min, Vector3& max);

}  // namespace CommonFunction
