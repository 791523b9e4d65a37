#pragma once

#include <memory>

#include "engine/physics/Collider.h"

class Mesh;
class ModelRenderer;

/// A box, turned with its object.
class BoxCollider : public Collider {
public:
    Vector3 Center() const { return _center; }
    Vector3 Size() const { return _size; }
    void SetBox(Vector3 center, Vector3 size);

    void Bind(Binder& bind) override;

private:
    Bounds LocalBounds() const override;
    std::optional<float> CastLocal(const Ray& ray, float longest) const override;

    Vector3 _center{0}, _size{1};
};

/// The distance to the nearest of its triangles, in lengths of the ray's direction.
std::optional<float> HitMesh(const Ray& ray, const Mesh& mesh);

/// The shape of a model: of the one that its object shows, unless it is given another. A model that moves its
/// parts is hit where they are at rest.
class MeshCollider : public Collider {
public:
    void SetMesh(std::shared_ptr<const Mesh> mesh) { _mesh = std::move(mesh); }

    void Bind(Binder& bind) override;

private:
    bool LookForShape() const override;
    Bounds LocalBounds() const override;
    std::optional<float> CastLocal(const Ray& ray, float longest) const override;

    std::shared_ptr<const Mesh> _mesh;  // null: the one that is shown
    mutable std::shared_ptr<const Mesh> _shape;
    mutable Ref<ModelRenderer> _shown;
};

/// Ground with a height at each point of a grid. Its object stands at the corner with the lowest x and z.
class TerrainCollider : public Collider {
public:
    /// The ground's extent along x and z, and between them the height of its highest point.
    Vector3 Size() const;
    /// Rows along x, one after the other towards +z, with `columns` heights each. Without heights the ground
    /// is flat. Throws when the heights are no such grid.
    void SetGround(Vector2 extent, int columns, std::vector<float> heights);

    void Bind(Binder& bind) override;

private:
    void Enabled() override;
    Bounds LocalBounds() const override;
    std::optional<float> CastLocal(const Ray& ray, float longest) const override;
    std::optional<float> CastCell(const Ray& ray, int column, int row) const;
    bool IsGrid() const;
    int Rows() const { return static_cast<int>(_heights.size()) / _columns; }

    Vector2 _extent{100, 100};
    int _columns = 2;
    std::vector<float> _heights{0, 0, 0, 0};
};
