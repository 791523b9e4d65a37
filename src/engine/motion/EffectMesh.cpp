#include "engine/motion/EffectMesh.h"

#include "engine/assets/AssetKinds.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"

void EffectMesh::Begin() {
    if (!_mesh) _mesh = std::make_shared<Mesh>();
    _mesh->positions.clear();
    _mesh->uvs.clear();
    _mesh->colors.clear();
    _mesh->indices.clear();
}

void EffectMesh::Add(const std::array<Vector3, 4>& corners, Color first, Color last) {
    const auto byte = [](float part) { return static_cast<std::uint8_t>(part * 255 + 0.5f); };
    const auto begin = static_cast<std::uint32_t>(_mesh->positions.size());
    for (int i = 0; i < 4; ++i) {
        const Color color = i < 2 ? first : last;
        _mesh->positions.push_back(corners[i]);
        _mesh->uvs.push_back({i == 1 || i == 2 ? 1 : 0, i < 2 ? 1 : 0});
        _mesh->colors.push_back({byte(color.r), byte(color.g), byte(color.b), byte(color.a)});
    }
    for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3})
        _mesh->indices.push_back(begin + corner);
}

void EffectMesh::Show(const std::string& texture, int layer) {
    if (!_mesh || _mesh->indices.empty()) return;
    if (!_material || _texture != texture) {
        _texture = texture;
        _material = std::make_shared<Material>("Unlit", true);
        _material->twoSided = true;
        if (auto picture = Assets::LoadNow<Texture>(texture)) _material->Set("picture", std::move(picture));
    }
    _mesh->Changed();
    Renderer::DrawMesh(Matrix(1), _mesh, _material, layer);
}
