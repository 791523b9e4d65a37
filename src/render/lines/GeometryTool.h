#pragma once

#include <cstdint>
#include <limits>
#include <memory>
#include <span>
#include <vector>

#include "engine/math/Vector.h"

class Material;
class Mesh;

/// Flat lines on the ground, each under a number that its caller chooses. They are meshes that are built
/// once and drawn in each frame, without objects:
///
///     GeometryTool& lines = GeometryTool::GetInstance();
///     lines.Erase(caravan);
///     lines.DrawLine(caravan, way, {1, 1, 1, 1}, GeometryTool::DefaultSize);
class GeometryTool {
public:
    static GeometryTool& GetInstance();

    /// Before that there are no lines.
    void Init();
    /// After the updates of each frame.
    void Update();
    void Release();

    /// Lines are seen only while it is active.
    void SetActive(bool active) { m_IsActive = active; }
    bool IsActive() const { return m_IsActive; }
    /// Of all lines; none shows none.
    void SetMaterial(std::shared_ptr<const Material> mat) { m_Material = std::move(mat); }

    using Points = std::span<const Vector3>;
    static constexpr float DefaultSize = 0.15f;

    /// A row of squares along the way. One that is there already stays as it is: erase it first.
    void DrawLine(std::int32_t id, Points points, Color color, float size);
    void Erase(std::int32_t id);
    /// All of them.
    void Erase();
    std::size_t Count() const;

    // Meshes by themselves

    /// Squares that lie along x and z, whatever way the line goes.
    static std::shared_ptr<Mesh> CreateSquaredLine(Points points, float size, Color col);
    static std::shared_ptr<Mesh> CreateLine(Vector3 start, Vector3 end, float size, Color col);
    /// A band through all points, as wide as two sizes. One point alone gives none.
    static std::shared_ptr<Mesh> CreateLine(Points points, float size, Color col);
    /// Dashes. All are turned as the way from the last point to the first is.
    static std::shared_ptr<Mesh> CreateDottedLine(Points points, float size, Color col);

private:
    struct MeshPackage {
        static constexpr std::int32_t MaxValue = std::numeric_limits<std::int32_t>::max();

        std::int32_t ID = MaxValue;  // `MaxValue`: it is free
        std::shared_ptr<const ::Mesh> Mesh;

        void Destroy() { *this = {}; }
    };

    MeshPackage* GetPackage(std::int32_t id);
    MeshPackage& GetSparsePackage();

    bool m_IsActive = false;
    std::shared_ptr<const Material> m_Material;
    std::vector<MeshPackage> m_Pool;
};
