#pragma once

#include <memory>
#include <vector>

#include "engine/core/Binder.h"
#include "engine/math/Vector.h"

class Collider;
class Material;
class MeshEx;
class ModelRenderer;
class Texture;
class TexturePacker;

/// Darkens the corners of a group of models, as it was worked out beforehand. The script command
/// `bake NODE FILE.png` does that, and prints what belongs here:
///
///     "SceneBaker": { "m_AmbientOcclusion": "gallery/Corner", "m_Renderers": ["well"],
///                     "m_UVOffsets": [[0.02, 0.02, 0.002, 0.002]] }
class SceneBaker : public Component {
public:
    SceneBaker();
    ~SceneBaker() override;

    // Baking, one after the other

    /// Takes all models below its object.
    void Init();
    void Execute();
    std::shared_ptr<const Texture> GetTexture() const { return m_AmbientOcclusion; }
    /// Forgets what only the baking needs.
    void Release();

    /// Hands the result to the models.
    void ApplyAO();

    const std::vector<std::uint8_t>& AtlasPixels() const { return _pixels; }
    const std::vector<Ref<ModelRenderer>>& Renderers() const { return m_Renderers; }
    const std::vector<Vector4>& UVOffsets() const { return m_UVOffsets; }

    void Bind(Binder& bind) override;

protected:
    void Start() override { ApplyAO(); }

private:
    void CreateMeshEx();
    void SortMeshByTextureSqrSize();
    void Bake();
    void DrawTogether();

    std::shared_ptr<const Texture> m_AmbientOcclusion;
    std::vector<Ref<ModelRenderer>> m_Renderers;
    std::vector<Vector4> m_UVOffsets;  // of each renderer

    // While baking
    std::vector<std::unique_ptr<MeshEx>> m_Meshes;
    std::vector<Ref<Collider>> m_AddedColliders, m_CachedColliders;
    std::unique_ptr<TexturePacker> m_TexturePacker;
    std::vector<std::uint8_t> _pixels;
};
