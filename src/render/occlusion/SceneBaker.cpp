/*
 * Bakes the shade of a group of models into one atlas and hands it to their renderers. Baking goes
 * through Init, Execute and Release in that order, as Execute works on the meshes and the packer
 * that Init makes. The atlas and the lists of renderers and offsets are bound as data and outlive
 * Release. Start needs nothing else to call ApplyAO. Entry i of one list belongs to entry i of the
 * other.
 */
#include "render/occlusion/SceneBaker.h"

#include <algorithm>

#include "engine/assets/AssetField.h"
#include "engine/core/Log.h"
#include "engine/physics/Colliders.h"
#include "engine/render/Texture.h"
#include "engine/render/renderers/ModelRenderer.h"
#include "render/occlusion/MeshEx.h"
#include "render/occlusion/TexturePacker.h"

COMPONENT(SceneBaker);

SceneBaker::SceneBaker() = default;
SceneBaker::~SceneBaker() = default;

void SceneBaker::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_AmbientOcclusion, m_Renderers, m_UVOffsets);
}

// Baking

void SceneBaker::Init() {
    Release();
    CreateMeshEx();
    m_TexturePacker = std::make_unique<TexturePacker>();
}

/// Rays meet the models themselves, and nothing that stands for them.
void SceneBaker::CreateMeshEx() {
    for (ModelRenderer* renderer : object->GetAllBelow<ModelRenderer>()) {
        if (renderer->GetMesh())
            m_Meshes.push_back(std::make_unique<MeshEx>(*renderer->object, renderer->GetMesh()));
        auto* collider = renderer->object->Get<Collider>();
        if (dynamic_cast<MeshCollider*>(collider)) continue;
        // Only colliders that were on are remembered, so Release does not switch on one that was
        // off before.
        if (collider && collider->IsOn()) {
            collider->SetOn(false);
            m_CachedColliders.emplace_back(collider);
        }
        m_AddedColliders.emplace_back(renderer->object->Add<MeshCollider>());
    }
}

void SceneBaker::Execute() {
    SortMeshByTextureSqrSize();
    Bake();
    DrawTogether();
}

void SceneBaker::SortMeshByTextureSqrSize() {
    // Large squares are packed first, while the free space is least cut up. The two result lists
    // take this order too.
    std::ranges::stable_sort(m_Meshes, std::greater(),
                             [](const auto& mesh) { return mesh->GetTexSqrSize(); });
}

void SceneBaker::Bake() {
    for (const auto& mesh : m_Meshes)
        mesh->BakeAmbientOcclusion();
}

void SceneBaker::DrawTogether() {
    constexpr int size = TexturePacker::size, padding = TexturePacker::padding;
    _pixels.assign(std::size_t{4} * size * size, 255);
    m_Renderers.clear();
    m_UVOffsets.clear();
    for (const auto& mesh : m_Meshes) {
        const int wide = mesh->TexSize();
        const TexturePacker::Node* node = m_TexturePacker->Insert({wide + padding, wide + padding});
        m_Renderers.emplace_back(mesh->GetMeshRenderer());
        // Only the first page becomes the atlas. A model without a place on it keeps the offset 0,
        // which ApplyAO passes over, but still gets its entries so that the lists stay in step.
        if (node && node->packID == 0) {
            const int left = padding + static_cast<int>(node->rect.x),
                      top = padding + static_cast<int>(node->rect.y);
            mesh->SetUVOffset(left, top, size, size);
            const auto texels = mesh->GetTexture();
            // Three of four bytes are written, and alpha stays 255. For a texture 4 wide, texel 6
            // lands in column left + 2 and row top + 1.
            for (int i = 0; i < wide * wide; ++i)
                std::fill_n(&_pixels[std::size_t{4} * (left + i % wide + (top + i / wide) * size)], 3,
                            texels[i]);
        }
        m_UVOffsets.push_back(mesh->GetUVOffset());
    }
    if (m_TexturePacker->PageCount() > 1) Log::Error("图集超过2两张，请重新调整参数，确保只有一张");
    m_AmbientOcclusion = Texture::Make(size, size, _pixels);
}

void SceneBaker::Release() {
    m_Meshes.clear();
    for (const auto& collider : m_AddedColliders)
        if (collider) collider->Destroy();
    m_AddedColliders.clear();
    for (const auto& collider : m_CachedColliders)
        if (collider) collider->SetOn(true);
    m_CachedColliders.clear();
    m_TexturePacker.reset();
}

// In the game

void SceneBaker::ApplyAO() {
    static const auto usual = std::make_shared<const Material>("Occluded");
    if (!m_AmbientOcclusion) return;
    for (std::size_t i = 0; i < std::min(m_Renderers.size(), m_UVOffsets.size()); ++i) {
        ModelRenderer* renderer = m_Renderers[i];
        if (!renderer || !renderer->GetMesh() || m_UVOffsets[i].x == 0) continue;  // it found no room
        // Lays the mesh out just as the baking did; with other places the atlas would not match
        // the surface.
        renderer->SetMesh(MeshEx::Unwrapped(renderer->GetMesh()));
        if (renderer->Materials().empty()) renderer->SetMaterial(usual);
        // Values that the renderer held before are dropped here, so others must be set after this.
        renderer->values = {};
        renderer->values.Set("_AmbientOcclusion", m_AmbientOcclusion);
        renderer->values.Set("_UVOffset", m_UVOffsets[i]);
    }
}
