/*
 * Works out how much nearby surfaces shade a model and keeps the result as a square grey texture.
 * The constructor does the geometry: it sees to places in the texture, puts the triangles into the
 * world, finds the surface points of each texel and, if padding is set, spreads them outwards.
 * BakeAmbientOcclusion then shoots rays from those points, so the colliders must be in place by
 * that time, and GetTexture reads the values it left. Patches point into m_Triangles, which must
 * not change once Map has run.
 */
#include "render/occlusion/MeshEx.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "engine/math/Direction.h"
#include "engine/physics/Physics.h"
#include "engine/render/renderers/ModelRenderer.h"
#include "render/occlusion/CommonFunction.h"

using namespace CommonFunction;

// Triangles

void Triangle::CalculateUVBounds(int maxSize) {
    min = max = vertices[0].uv;
    for (const Vertex& vertex : vertices) {
        min = glm::min(min, vertex.uv);
        max = glm::max(max, vertex.uv);
    }
    // Both ends are whole texels and both count: places from 2.3 to 5.7 give 2 to 5. The caller
    // passes the last index, so a place at 64 in a texture of 64 ends up in texel 63.
    const Vector2 most(static_cast<float>(maxSize));
    min = glm::clamp(glm::floor(min), Vector2(0), most);
    max = glm::clamp(glm::floor(max), Vector2(0), most);
}

/// In double: thin parts of a large triangle count.
static double AreaOf(Vector2 a, Vector2 b, Vector2 c) {
    const glm::dvec2 first = glm::dvec2(b) - glm::dvec2(a), second = glm::dvec2(c) - glm::dvec2(a);
    return std::abs(first.x * second.y - first.y * second.x) / 2;
}

bool Triangle::Intersect(Vector2 point, Vector3& place) const {
    const auto& [a, b, c] = vertices;
    const double whole = AreaOf(a.uv, b.uv, c.uv);
    if (whole < AreaEpsilon) return false;  // seen from the side
    const double atA = AreaOf(point, b.uv, c.uv), atB = AreaOf(a.uv, point, c.uv),
                 atC = AreaOf(a.uv, b.uv, point);
    // Inside, the three parts add up to the whole; outside, they exceed it. With corners (0,0),
    // (4,0) and (0,4) the whole is 8: the point (1,1) gives 4 + 2 + 2, while (3,3) gives 4 + 6 + 6
    // and is refused.
    if (std::abs(atA + atB + atC - whole) > AreaEpsilon) return false;
    place = (a.position * static_cast<float>(atA) + b.position * static_cast<float>(atB) +
             c.position * static_cast<float>(atC)) /
            static_cast<float>(whole);
    return true;
}

bool Triangle::Intersect(Vector3 point, Vector3& ratio) const {
    const Vector3 a = vertices[0].position, b = vertices[1].position, c = vertices[2].position;
    const float whole = TriangleArea(a, b, c);
    if (whole <= 0) return false;
    const Vector3 parts(TriangleArea(point, b, c), TriangleArea(a, point, c), TriangleArea(a, b, point));
    // The shares are written before the test, so they count only if the result is true.
    ratio = parts / whole;
    return std::abs(parts.x + parts.y + parts.z - whole) < AreaEpsilon;
}

// Texels

void Pixel::Calculate() {
    value = 1;
    if (patches.empty()) return;
    float sum = 0;
    for (const Patch& patch : patches)
        sum += RayTrace(patch.ray);
    // A mean shade of 0.3 leaves 0.7. The cap at maxValue, 0.8 by default, keeps the value from
    // falling below 0.2.
    value = 1 - std::clamp(sum / static_cast<float>(patches.size()), 0.0f, BakerSettings::maxValue);
}

float Pixel::RayTrace(const Ray& ray) {
    // Starting a little above the surface keeps rays from hitting the face they leave. Their
    // length is cut by the same amount.
    const Vector3 start = ray.origin + ray.direction * BakerSettings::bias;
    float sum = 0;
    for (int i = 0; i < BakerSettings::raysNum; ++i) {
        const Vector3 way =
            Normalized(ImportanceSampling(Hammersley2D(i, BakerSettings::raysNum), ray.direction, false));
        const auto hit = Physics::Raycast({start, way}, BakerSettings::rayLength - BakerSettings::bias);
        if (!hit) continue;
        const Vector3 away = hit->point - ray.origin;
        // Measured from the surface point itself and not from the raised start: a hit within 0.01
        // of it is passed over.
        if (BakerSettings::useErrorDetect && glm::dot(away, away) <= SqrEpsilon) continue;
        // Slanting hits shade less, but a cosine of 0.1 still counts as 0.3. Misses add nothing
        // yet stay in the divisor, so 50 hits of 0.8 among 200 rays give 0.2.
        sum += std::clamp(glm::dot(way, ray.direction), BakerSettings::minSampleValue, 1.0f);
    }
    return sum / static_cast<float>(BakerSettings::raysNum);
}

// The model

MeshEx::MeshEx(Object& target, std::shared_ptr<const Mesh> mesh)
    : m_Target(&target), m_Mesh(Unwrapped(mesh)), m_ObjectToWorld(target.transform.ToWorld()) {
    const Bounds& bounds = m_Mesh->GetBounds();
    const Vector3 min(MatrixMultiPoint(m_ObjectToWorld, bounds.min)),
        max(MatrixMultiPoint(m_ObjectToWorld, bounds.max));
    // The diagonal in the world sets the size: 2 units at 0.09 a texel make 22.2, so 23 texels to
    // a side. Even a model without extent gets one texel.
    m_TexSize =
        std::max(static_cast<int>(std::ceil(glm::distance(min, max) / BakerSettings::lengthPerPixel)), 1);
    BuildTriangles();
    m_Pixels.resize(GetTexSqrSize());
    for (int i = 0; i < GetTexSqrSize(); ++i)
        m_Pixels[i].coord = {i % m_TexSize, i / m_TexSize};
    Map();
    if (BakerSettings::padding >= 1) Infect();
}

void MeshEx::BuildTriangles() {
    const glm::mat3 turn(m_ObjectToWorld);
    const auto vertex = [&](std::uint32_t index) {
        const Vector3 normal = index < m_Mesh->normals.size() ? m_Mesh->normals[index] : Vector3(0, 1, 0);
        return Vertex{static_cast<int>(index),
                      Vector3(MatrixMultiPoint(m_ObjectToWorld, m_Mesh->positions[index])), turn * normal,
                      m_Mesh->uvs[index] * static_cast<float>(m_TexSize)};
    };
    for (std::size_t i = 0; i + 2 < m_Mesh->indices.size(); i += 3) {
        Triangle& made = m_Triangles.emplace_back();
        made.id = static_cast<int>(i / 3);
        for (int corner = 0; corner < 3; ++corner) {
            made.vertices[corner] = vertex(m_Mesh->indices[i + corner]);
            made.normal += made.vertices[corner].normal;
            made.center += made.vertices[corner].position * 0.333f;
        }
        made.normal = Normalized(made.normal);
        made.CalculateUVBounds(m_TexSize - 1);
    }
}

/// Finds the points of the surface in each texel.
void MeshEx::Map() {
    const auto count = static_cast<std::uint32_t>(BakerSettings::additionalSPP);
    // Corners are shared with neighbouring texels, so one that meets the triangle only at its
    // corner still gets a point.
    std::vector<Vector2> checkpoints{{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    for (std::uint32_t k = 0; k < count; ++k)
        checkpoints.push_back(Hammersley2D(k, count));
    for (const Triangle& triangle : m_Triangles)
        for (int y = static_cast<int>(triangle.min.y); y <= static_cast<int>(triangle.max.y); ++y)
            for (int x = static_cast<int>(triangle.min.x); x <= static_cast<int>(triangle.max.x); ++x) {
                Pixel& pixel = m_Pixels[x + y * m_TexSize];
                for (const Vector2& checkpoint : checkpoints)
                    if (Vector3 place; triangle.Intersect(pixel.coord + checkpoint, place))
                        pixel.patches.push_back({{place, triangle.normal}, &triangle});
            }
}

/// Texels at a side's edge give what they have to their empty neighbours.
void MeshEx::Infect() {
    struct EdgePixel {
        int pixel, x, y;
        int ddx, ddy;  // which neighbours are empty: 2 both, -1 the lower, 1 the upper, 0 none
    };
    const int last = m_TexSize - 1;
    // Beyond the border this gives the border texel itself. That one has points when the edges are
    // gathered, so the outside is not taken for an empty neighbour.
    const auto at = [&](int x, int y) { return std::clamp(x, 0, last) + std::clamp(y, 0, last) * m_TexSize; };
    const auto code = [&](int lower, int upper) {
        const bool below = m_Pixels[lower].patches.empty(), above = m_Pixels[upper].patches.empty();
        return below && above ? 2 : below ? -1 : above ? 1 : 0;
    };
    // All edges are gathered before anything is filled. Otherwise a texel just filled would spread
    // in its turn, farther than the padding allows.
    std::vector<EdgePixel> edges;
    for (int i = 0; i < GetTexSqrSize(); ++i) {
        const int x = i % m_TexSize, y = i / m_TexSize;
        if (m_Pixels[i].patches.empty()) continue;
        const EdgePixel edge{i, x, y, code(at(x - 1, y), at(x + 1, y)), code(at(x, y - 1), at(x, y + 1))};
        if (edge.ddx != 0 || edge.ddy != 0) edges.push_back(edge);
    }
    for (const EdgePixel& edge : edges)
        for (int d = 1; d <= BakerSettings::padding; ++d) {
            const auto fill = [&](int to) {
                // The first edge to reach an empty texel wins, and points that a texel already has
                // are not replaced.
                if (m_Pixels[to].patches.empty()) m_Pixels[to].patches = m_Pixels[edge.pixel].patches;
            };
            if (edge.ddx == 2 || edge.ddx == -1) fill(at(edge.x - d, edge.y));
            if (edge.ddx != -1) fill(at(edge.x + d, edge.y));
            if (edge.ddy == 2 || edge.ddy == -1) fill(at(edge.x, edge.y - d));
            if (edge.ddy != -1) fill(at(edge.x, edge.y + d));
        }
}

void MeshEx::BakeAmbientOcclusion() {
    for (Pixel& pixel : m_Pixels)
        pixel.Calculate();
}

std::vector<std::uint8_t> MeshEx::GetTexture() const {
    std::vector<std::uint8_t> bytes;
    for (const Pixel& pixel : m_Pixels)
        bytes.push_back(static_cast<std::uint8_t>(std::lround(pixel.value * 255)));
    return bytes;
}

ModelRenderer* MeshEx::GetMeshRenderer() const {
    return m_Target ? m_Target->Get<ModelRenderer>() : nullptr;
}

void MeshEx::SetUVOffset(int startX, int startY, int width, int height) {
    const auto size = static_cast<float>(m_TexSize), w = static_cast<float>(width),
               h = static_cast<float>(height);
    // A texture of 64 texels at (128, 0) in an atlas of 1024 x 1024 gives (0.0625, 0.0625, 0.125,
    // 0). The scale is above 0 once this has run, which is how SceneBaker tells placed models from
    // others.
    m_UVOffset = {size / w, size / h, static_cast<float>(startX) / w, static_cast<float>(startY) / h};
}

// Places in a texture

namespace {

/// A flat side of a model, laid out.
struct Side {
    std::vector<std::uint32_t> vertices;
    std::vector<Vector2> places;
    Vector2 size{0};
};

/// Triangles that share vertices are one side.
std::vector<Side> SidesOf(const Mesh& mesh) {
    // Each vertex leads to another of its side until one leads to itself, and that one stands for
    // the side. Vertices are joined by index and not by position, so faces with corners of their
    // own stay apart. A vertex that no triangle uses becomes a side by itself.
    std::vector<std::uint32_t> first(mesh.positions.size());
    std::iota(first.begin(), first.end(), 0);
    const auto find = [&](std::uint32_t vertex) {
        while (first[vertex] != vertex)
            vertex = first[vertex] = first[first[vertex]];
        return vertex;
    };
    for (std::size_t i = 0; i + 2 < mesh.indices.size(); i += 3)
        for (int corner : {1, 2})
            first[find(mesh.indices[i + corner])] = find(mesh.indices[i]);
    std::vector<Side> sides;
    std::vector<int> sideOf(mesh.positions.size(), -1);
    for (std::uint32_t vertex = 0; vertex < mesh.positions.size(); ++vertex) {
        int& side = sideOf[find(vertex)];
        if (side < 0) {
            side = static_cast<int>(sides.size());
            sides.emplace_back();
        }
        sides[side].vertices.push_back(vertex);
    }
    return sides;
}

// Projects the vertices onto two axes across the normal of the first one, which speaks for the
// whole side, then shifts them so that the least coordinates are 0. The places keep the order of
// the vertices, as the packing pairs them by index.
void LayOut(Side& side, const Mesh& mesh) {
    const std::uint32_t corner = side.vertices[0];
    const Vector3 normal = corner < mesh.normals.size() ? mesh.normals[corner] : Vector3(0, 1, 0);
    const Vector3 along =
        Normalized(glm::cross(std::abs(normal.y) < 0.9f ? Vector3(0, 1, 0) : Vector3(0, 0, 1), normal));
    const Vector3 across = glm::cross(normal, along);
    Vector2 min(std::numeric_limits<float>::max());
    for (const std::uint32_t vertex : side.vertices) {
        const Vector3 place = mesh.positions[vertex];
        min = glm::min(min, side.places.emplace_back(glm::dot(place, along), glm::dot(place, across)));
    }
    for (Vector2& place : side.places) {
        place -= min;
        side.size = glm::max(side.size, place);
    }
}

}  // namespace

// Packs the sides into rows within a square. SceneBaker needs the same layout twice, when baking
// and again when it hands out the result, so the sort is stable, and lengthPerPixel, which sets
// the gap, must be equal both times. A mesh that has a place for each vertex is returned as it is;
// otherwise a copy is filled and the shared mesh stays as it was.
std::shared_ptr<const Mesh> MeshEx::Unwrapped(const std::shared_ptr<const Mesh>& mesh) {
    if (mesh->uvs.size() == mesh->positions.size()) return mesh;
    std::vector<Side> sides = SidesOf(*mesh);
    float area = 0;
    const float gap = 2 * BakerSettings::lengthPerPixel;
    for (Side& side : sides) {
        LayOut(side, *mesh);
        area += (side.size.x + gap) * (side.size.y + gap);
    }
    std::ranges::stable_sort(sides, std::greater(), [](const Side& side) { return side.size.y; });
    // In rows, the highest first.
    auto made = std::make_shared<Mesh>(*mesh);
    made->uvs.assign(mesh->positions.size(), {0, 0});
    // Two sides of 1 x 1 with a gap of 0.18 take an area of 2.78, so a row may be 1.84 wide. The
    // second side would reach 2.36 and therefore starts a new row at a height of 1.27.
    const float wide = std::sqrt(area) * 1.1f;
    Vector2 corner(gap / 2);
    float row = 0, whole = 0;
    for (const Side& side : sides) {
        if (corner.x > gap && corner.x + side.size.x + gap / 2 > wide) {
            corner = {gap / 2, corner.y + row};
            row = 0;
        }
        for (std::size_t i = 0; i < side.vertices.size(); ++i)
            made->uvs[side.vertices[i]] = corner + side.places[i];
        row = std::max(row, side.size.y + gap);
        corner.x += side.size.x + gap;
        whole = std::max({whole, corner.x, corner.y + row});
    }
    // One divisor for both directions keeps the proportions; for those two sides it is 2.45. The
    // lower limit avoids a division by 0.
    for (Vector2& uv : made->uvs)
        uv /= std::max(whole, 0.001f);
    return made;
}
