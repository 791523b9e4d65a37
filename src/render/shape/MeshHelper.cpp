/*
 * Works out the normals and tangents of a mesh from its triangles. Both functions walk the indices
 * in threes and gather sums for each vertex before they turn them into directions. The tangents
 * build on the normals that the mesh already has, so RecalculateNormals goes first when both are
 * wanted.
 */
#include "render/shape/MeshHelper.h"

#include <array>
#include <cmath>
#include <cstdint>
#include <map>

#include "engine/math/Direction.h"
#include "engine/render/Mesh.h"

namespace {

/// A place, in units of which 100,000 are one of the model.
using VertexKey = std::array<std::int64_t, 3>;

// Rounding lets corners that differ by a hair share one key: 0.123458 and 0.123461 both give
// 12346. Close places on either side of a rounding border still get different keys.
VertexKey KeyOf(Vector3 place) {
    constexpr double Tolerance = 100000;
    return {std::llround(place.x * Tolerance), std::llround(place.y * Tolerance),
            std::llround(place.z * Tolerance)};
}

/// A corner of a triangle.
struct VertexEntry {
    std::uint32_t vertex;
    Vector3 normal;  // the triangle's
};

}  // namespace

void MeshHelper::RecalculateNormals(Mesh& mesh, float angle) {
    // A cosine falls as its angle grows, so a dot product of at least this much means an angle of
    // at most `angle`: 60 degrees give 0.5.
    const float threshold = std::cos(glm::radians(angle));
    std::map<VertexKey, std::vector<VertexEntry>> places;
    for (std::size_t i = 0; i + 2 < mesh.indices.size(); i += 3) {
        const std::uint32_t* corners = &mesh.indices[i];
        const auto at = [&](int corner) { return mesh.positions[corners[corner]]; };
        const Vector3 normal = Normalized(glm::cross(at(1) - at(0), at(2) - at(0)));
        for (int corner = 0; corner < 3; ++corner)
            places[KeyOf(at(corner))].push_back({corners[corner], normal});
    }
    mesh.normals.assign(mesh.positions.size(), Vector3(0));
    for (const auto& [place, entries] : places)
        for (const VertexEntry& entry : entries) {
            Vector3 sum(0);
            // Triangles that use the same vertex number count whatever their angle, since one
            // vertex holds only one normal.
            for (const VertexEntry& other : entries)
                if (other.vertex == entry.vertex || glm::dot(other.normal, entry.normal) >= threshold)
                    sum += other.normal;
            mesh.normals[entry.vertex] = Normalized(sum);
        }
    mesh.Changed();
}

std::vector<Vector4> MeshHelper::RecalculateTangents(const Mesh& mesh) {
    // A mesh without uvs or normals gives an empty list.
    const std::size_t count = std::min({mesh.positions.size(), mesh.uvs.size(), mesh.normals.size()});
    std::vector<Vector3> along(count, Vector3(0)), across(count, Vector3(0));
    for (std::size_t i = 0; i + 2 < mesh.indices.size(); i += 3) {
        const std::uint32_t *corners = &mesh.indices[i], first = corners[0];
        if (std::max({first, corners[1], corners[2]}) >= count) continue;
        const Vector3 side1 = mesh.positions[corners[1]] - mesh.positions[first],
                      side2 = mesh.positions[corners[2]] - mesh.positions[first];
        const Vector2 uv1 = mesh.uvs[corners[1]] - mesh.uvs[first],
                      uv2 = mesh.uvs[corners[2]] - mesh.uvs[first];
        const float area = uv1.x * uv2.y - uv2.x * uv1.y;
        if (area == 0) continue;  // it has no room in the texture
        for (int corner = 0; corner < 3; ++corner) {
            along[corners[corner]] += (side1 * uv2.y - side2 * uv1.y) / area;
            across[corners[corner]] += (side1 * uv2.x - side2 * uv1.x) / area;
        }
    }
    std::vector<Vector4> tangents;
    for (std::size_t i = 0; i < count; ++i) {
        const Vector3 normal = mesh.normals[i];
        // With sides (1, 0, 0) and (0, 1, 0), uv steps (1, 0) and (0, 1) and normal (0, 0, 1),
        // `across` is (0, -1, 0) and the cross product (0, 1, 0), so `w` is -1.
        const bool isMirrored = glm::dot(glm::cross(normal, Normalized(along[i])), across[i]) < 0;
        tangents.emplace_back(along[i] - normal * glm::dot(normal, along[i]), isMirrored ? -1 : 1);
    }
    return tangents;
}
