/*
 * The shapes behind `Collider`: a box, a triangle mesh and a height grid. Each supplies bounds and
 * a cast in its own space, where distances are factors of the ray's direction. The mesh tries all
 * triangles once its bounds are crossed, while the ground walks only the cells below or above the
 * ray. Changes to a shape must reach the base class, through `ShapeChanged` or `LookForShape`,
 * before its kept bounds are renewed.
 */
#include "engine/physics/Colliders.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <stdexcept>

#include "engine/core/Binder.h"
#include "engine/render/renderers/ModelRenderer.h"

COMPONENT(BoxCollider);
COMPONENT(MeshCollider);
COMPONENT(TerrainCollider);

void BoxCollider::SetBox(Vector3 center, Vector3 size) {
    _center = center;
    _size = size;
    ShapeChanged();
}

void BoxCollider::Bind(Binder& bind) {
    bind.AddField("center", _center);
    bind.AddField("size", _size);
}

Bounds BoxCollider::LocalBounds() const {
    // A negative size would otherwise swap the lower and upper corners.
    const Vector3 half = glm::abs(_size) * 0.5f;
    return {_center - half, _center + half};
}

std::optional<float> BoxCollider::CastLocal(const Ray& ray, float) const {
    const auto crossed = HitBox(ray, LocalBounds());
    if (!crossed || crossed->first < 0) return std::nullopt;  // from inside only backs are seen
    return crossed->first;
}

void MeshCollider::Bind(Binder& bind) {
    bind.AddField("mesh", _mesh);
}

bool MeshCollider::LookForShape() const {
    // The search is repeated at each call until the object has a renderer, which may be added
    // later.
    if (!_mesh && !_shown) _shown = object->Get<ModelRenderer>();
    // A mesh that was set goes before the shown one. With neither, this is null and the collider
    // can't be hit.
    const auto& shape = _mesh || !_shown ? _mesh : _shown->GetMesh();
    if (shape == _shape) return false;
    _shape = shape;
    return true;
}

Bounds MeshCollider::LocalBounds() const {
    return _shape ? _shape->GetBounds() : Bounds();
}

std::optional<float> MeshCollider::CastLocal(const Ray& ray, float) const {
    return _shape ? HitMesh(ray, *_shape) : std::nullopt;
}

std::optional<float> HitMesh(const Ray& ray, const Mesh& mesh) {
    // The bounds spare the walk through the triangles when the ray misses the whole mesh.
    if (!HitBox(ray, mesh.GetBounds())) return std::nullopt;
    std::optional<float> nearest;
    const auto& points = mesh.positions;
    const auto& indices = mesh.indices;
    // One or two indices left over at the end make no triangle and are passed over.
    for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
        const auto distance =
            HitTriangle(ray, points[indices[i]], points[indices[i + 1]], points[indices[i + 2]]);
        if (distance && (!nearest || *distance < *nearest)) nearest = distance;
    }
    return nearest;
}

Vector3 TerrainCollider::Size() const {
    return {_extent.x, IsGrid() ? LocalBounds().max.y : 0, _extent.y};
}

void TerrainCollider::SetGround(Vector2 extent, int columns, std::vector<float> heights) {
    if (heights.empty()) columns = 2, heights.assign(4, 0.0f);
    _extent = extent;
    _columns = columns;
    _heights = std::move(heights);
    ShapeChanged();
    // The values are already stored when this throws; `LocalBounds` then gives default bounds
    // instead of reading a broken grid.
    if (!IsGrid()) throw std::invalid_argument("the ground's heights are no grid");
}

void TerrainCollider::Bind(Binder& bind) {
    bind.AddField("extent", _extent);
    bind.AddField("columns", _columns);
    bind.AddField("heights", _heights);
}

void TerrainCollider::Enabled() {
    // The arguments are copies, so the heights can be moved back into their own field. A broken
    // grid throws before the collider is added to the physics.
    SetGround(_extent, _columns, _heights);  // a file may have set anything
    Collider::Enabled();
}

bool TerrainCollider::IsGrid() const {
    const int count = static_cast<int>(_heights.size());
    // Two columns are demanded before the remainder is taken, so it never divides by zero. At
    // least two rows and columns also keep the divisions in `CastCell` from having a zero below.
    return _extent.x > 0 && _extent.y > 0 && _columns >= 2 && count >= 2 * _columns && count % _columns == 0;
}

Bounds TerrainCollider::LocalBounds() const {
    if (!IsGrid()) return {};  // never hit
    const auto [low, high] = std::minmax_element(_heights.begin(), _heights.end());
    return {{0, *low, 0}, {_extent.x, *high, _extent.y}};
}

std::optional<float> TerrainCollider::CastCell(const Ray& ray, int column, int row) const {
    const auto corner = [&](int x, int z) {
        return Vector3(_extent.x * static_cast<float>(x) / static_cast<float>(_columns - 1),
                       _heights[static_cast<std::size_t>(z * _columns + x)],
                       _extent.y * static_cast<float>(z) / static_cast<float>(Rows() - 1));
    };
    const Vector3 near = corner(column, row), far = corner(column + 1, row + 1);
    // Both triangles share the diagonal from `near` to `far` and have their fronts upwards, so the
    // ground is hit from above only.
    const auto first = HitTriangle(ray, near, corner(column, row + 1), far);
    const auto second = HitTriangle(ray, near, far, corner(column + 1, row));
    // Where the cell is folded along its diagonal a ray can meet both halves, and the nearer one
    // counts.
    if (first && second) return std::min(*first, *second);
    return first ? first : second;
}

std::optional<float> TerrainCollider::CastLocal(const Ray& ray, float longest) const {
    const auto crossed = HitBox(ray, LocalBounds());
    if (!crossed) return std::nullopt;
    // From cell to cell along the ray, from where it enters the ground's box.
    const int cells[2] = {_columns - 1, Rows() - 1};
    // When the ray starts inside the box, the entry lies behind it, so the walk begins at the
    // origin instead.
    const Vector3 entry = ray.At(std::max(crossed->first, 0.0f));
    const float places[2] = {entry.x, entry.z}, ways[2] = {ray.direction.x, ray.direction.z};
    int cell[2], step[2];
    float next[2], stride[2];
    for (int axis = 0; axis < 2; ++axis) {
        // An extent of 100 with 5 columns has 4 cells of 25. A ray from x = 30 with an x direction
        // of 0.5 starts in cell 1, meets the border at 50 after 40 lengths, and further ones every
        // 50.
        const float width = _extent[axis] / static_cast<float>(cells[axis]);
        // An entry on the far edge would give one cell too many, and rounding can put it slightly
        // outside.
        cell[axis] = std::clamp(static_cast<int>(places[axis] / width), 0, cells[axis] - 1);
        step[axis] = ways[axis] < 0 ? -1 : 1;
        const float origin = axis == 0 ? ray.origin.x : ray.origin.z;
        const float border = width * static_cast<float>(cell[axis] + (ways[axis] < 0 ? 0 : 1));
        const bool along = ways[axis] == 0;
        // Measured from the ray's origin, not from the entry, so that it compares with `end`. An
        // axis along which the ray doesn't move gets infinity, and the other one's borders come
        // first.
        next[axis] = along ? std::numeric_limits<float>::infinity() : (border - origin) / ways[axis];
        stride[axis] = along ? 0 : width / std::abs(ways[axis]);
    }
    const float end = std::min(longest, crossed->second);
    while (true) {
        // Cells come in the order in which the ray crosses them, so the first hit is the nearest.
        // It may still lie beyond `longest`; `Collider::Cast` sifts that out.
        if (const auto hit = CastCell(ray, cell[0], cell[1])) return hit;
        const int axis = next[0] < next[1] ? 0 : 1;
        if (next[axis] > end) return std::nullopt;
        cell[axis] += step[axis];
        next[axis] += stride[axis];
        if (cell[axis] < 0 || cell[axis] >= cells[axis]) return std::nullopt;
    }
}
