// The meshes that lines are made of. All lie flat and face up.

#include <algorithm>
#include <cmath>

#include "engine/render/Mesh.h"
#include "render/lines/GeometryTool.h"

namespace {

constexpr Vector3 Up(0, 1, 0), Right(1, 0, 0), Forward(0, 0, 1);
constexpr Vector3 Offset(0, 0.05f, 0);  // above the ground
constexpr float Interval = 0.8f;        // greatest distance between two samples
constexpr Vector2 UV_BottomLeft(0, 0), UV_TopLeft(0, 1), UV_TopRight(1, 1), UV_BottomRight(1, 0);

class Builder {
public:
    explicit Builder(Color color) : _tint{Part(color.r), Part(color.g), Part(color.b), Part(color.a)} {}

    void Corner(Vector3 position, Vector2 uv) {
        _mesh->positions.push_back(position + Offset);
        _mesh->normals.push_back(Up);
        _mesh->uvs.push_back(uv);
        _mesh->colors.push_back(_tint);
    }
    void Triangles(std::uint32_t first, std::initializer_list<std::uint32_t> corners) {
        for (const std::uint32_t corner : corners)
            _mesh->indices.push_back(first + corner);
    }
    std::uint32_t Count() const { return static_cast<std::uint32_t>(_mesh->positions.size()); }
    // Moves the mesh out and leaves the builder with a null pointer, so this has to be its last
    // call.
    std::shared_ptr<Mesh> Take() { return std::move(_mesh); }

private:
    static std::uint8_t Part(float part) {
        // Clamping comes first because a float beyond the range of a byte has no defined
        // conversion. The added 0.5 rounds instead of cutting off: 0.5 becomes 128, and 1 becomes
        // 255.
        return static_cast<std::uint8_t>(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f);
    }

    std::shared_ptr<Mesh> _mesh = std::make_shared<Mesh>();
    Mesh::Tint _tint;
};

/// Zero for a way without a length.
Vector3 SideOf(Vector3 way) {
    // The side is level however steep the way is, since it is at right angles to `Up`. A way along
    // +z gives -x, and one that goes straight up gives zero too.
    const Vector3 side = glm::cross(way, Up);
    const float length = glm::length(side);
    return length > 0 ? side / length : Vector3(0);
}

/// Points so close to each other, without the end.
template <class Add>
void Sample(Vector3 from, Vector3 to, int least, const Add& add) {
    // A distance of 2 gives ceil(2.5) = 3 samples, at 0, 1/3 and 2/3 of the way. Two equal points
    // give `least` samples, so none at all when that is 0.
    const int count = std::max(static_cast<int>(std::ceil(glm::distance(from, to) / Interval)), least);
    for (int i = 0; i < count; ++i)
        add(glm::mix(from, to, static_cast<float>(i) / static_cast<float>(count)), i);
}

}  // namespace

std::shared_ptr<Mesh> GeometryTool::CreateSquaredLine(Points points, float size, Color col) {
    Builder line(col);
    const Vector3 right = Right * Interval * size, forward = Forward * Interval * size;
    const auto stamp = [&](Vector3 at, int) {
        const std::uint32_t first = line.Count();
        line.Corner(at + forward - right, UV_BottomLeft);
        line.Corner(at - forward - right, UV_TopLeft);
        line.Corner(at - forward + right, UV_TopRight);
        line.Corner(at + forward + right, UV_BottomRight);
        line.Triangles(first, {0, 1, 2, 0, 2, 3});
    };
    for (std::size_t i = 0; i + 1 < points.size(); ++i)
        Sample(points[i], points[i + 1], 0, stamp);
    // `Sample` leaves out the end of each stretch, which the next stretch stamps as its own start.
    // Only the last point has nobody to do that. A single point gets its one square here.
    if (!points.empty()) stamp(points.back(), 0);
    return line.Take();
}

std::shared_ptr<Mesh> GeometryTool::CreateLine(Vector3 start, Vector3 end, float size, Color col) {
    Builder line(col);
    const Vector3 side = SideOf(end - start) * size;
    line.Corner(start + side, {0, 0});
    line.Corner(end + side, {1, 0});
    line.Corner(start - side, {0, 1});
    line.Corner(end - side, {1, 1});
    line.Triangles(0, {0, 2, 1, 1, 2, 3});
    return line.Take();
}

std::shared_ptr<Mesh> GeometryTool::CreateLine(Points points, float size, Color col) {
    // Two points must not go on from here: the clamp in `sideAt` would get the bounds 1 and 0,
    // which is undefined.
    if (points.size() == 2) return CreateLine(points[0], points[1], size, col);
    Builder line(col);
    const auto count = static_cast<std::uint32_t>(points.size());
    if (count < 2) return line.Take();
    // An end is turned as its neighbour is, which looks from the point before it to the one after it.
    const auto sideAt = [&](std::uint32_t i) {
        const std::uint32_t inner = std::clamp(i, 1u, count - 2);
        return SideOf(points[inner + 1] - points[inner - 1]) * size;
    };
    // All corners of one side come first, then all of the other, so that corners i and `count` + i
    // lie across from each other. With 4 points, the stretch from point 1 to point 2 is made of
    // the triangles 1, 5, 6 and 1, 6, 2.
    for (std::uint32_t i = 0; i < count; ++i)
        line.Corner(points[i] + sideAt(i), {0, 0});
    for (std::uint32_t i = 0; i < count; ++i)
        line.Corner(points[i] - sideAt(i), {0, 0});
    for (std::uint32_t i = 0; i + 1 < count; ++i)
        line.Triangles(i, {0, count, count + 1, 0, count + 1, 1});
    return line.Take();
}

std::shared_ptr<Mesh> GeometryTool::CreateDottedLine(Points points, float size, Color col) {
    Builder line(col);
    if (points.empty()) return line.Take();
    const Vector3 side = SideOf(points.back() - points.front()) * size;
    const auto add = [&](Vector3 at, int number) {
        const auto u = static_cast<float>(number % 2);
        line.Corner(at + side, {u, 0});
        line.Corner(at - side, {u, 1});
    };
    // The last point is sampled towards itself. That distance is 0, and the least count of 1 still
    // yields the point once, so the end isn't lost.
    for (std::size_t i = 0; i < points.size(); ++i)
        Sample(points[i], points[std::min(i + 1, points.size() - 1)], 1, add);
    // Each sample left two corners, so four make a dash between two samples, and the stretch up to
    // the next sample stays empty. From 5 samples come 10 corners and two dashes; the last sample
    // is left without a triangle.
    for (std::uint32_t dash = 0; dash + 4 <= line.Count(); dash += 4)
        line.Triangles(dash, {2, 0, 1, 2, 1, 3});
    return line.Take();
}
