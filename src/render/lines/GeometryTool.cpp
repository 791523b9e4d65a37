/*
 * Keeps lines as meshes in a pool, each under an id, and submits those that have a mesh on each
 * Update while active. Init empties the pool and requests the shared material; erased packages can
 * be taken again by later lines.
 */
#include "render/lines/GeometryTool.h"

#include <algorithm>

#include "data/LoadFileManager.h"
#include "engine/core/Layers.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/renderers/Renderer.h"

GeometryTool& GeometryTool::GetInstance() {
    // Made with new and never deleted, so it outlives the static objects that are destroyed at
    // exit.
    static auto& instance = *new GeometryTool;
    return instance;
}

void GeometryTool::Init() {
    m_IsActive = true;
    m_Pool.clear();
    LoadFileManager::Load<Material>("BigMap/LineMat").Completed.Add(+[](std::shared_ptr<const Material> mat) {
        GetInstance().SetMaterial(std::move(mat));
    });
}

void GeometryTool::Update() {
    static const int RenderingLayer = Layers::Find("Default");
    if (!m_IsActive) return;
    for (const MeshPackage& package : m_Pool)
        if (package.Mesh) Renderer::DrawMesh(Matrix(1), package.Mesh, m_Material, RenderingLayer);
}

void GeometryTool::Release() {
    m_Pool.clear();
}

void GeometryTool::DrawLine(std::int32_t id, Points points, Color color, float size) {
    // MaxValue marks a free package and can't be a line's id. A line whose id is in use is
    // ignored, not replaced: Erase it first to draw it differently.
    if (id == MeshPackage::MaxValue || GetPackage(id)) return;
    GetSparsePackage() = {id, CreateSquaredLine(points, size, color)};
}

void GeometryTool::Erase(std::int32_t id) {
    if (MeshPackage* package = GetPackage(id)) package->Destroy();
}

void GeometryTool::Erase() {
    for (MeshPackage& package : m_Pool)
        package.Destroy();
}

std::size_t GeometryTool::Count() const {
    // The pool also holds free packages, so its size would be too high.
    return std::ranges::count_if(m_Pool, [](const MeshPackage& package) { return package.Mesh != nullptr; });
}

GeometryTool::MeshPackage* GeometryTool::GetPackage(std::int32_t id) {
    const auto found = std::ranges::find(m_Pool, id, &MeshPackage::ID);
    return found == m_Pool.end() ? nullptr : &*found;
}

/// A free one, or one more.
GeometryTool::MeshPackage& GeometryTool::GetSparsePackage() {
    MeshPackage* free = GetPackage(MeshPackage::MaxValue);
    return free ? *free : m_Pool.emplace_back();
}
