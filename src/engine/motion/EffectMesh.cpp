/*
 * Collects four-cornered faces in one mesh and draws them with an unlit, two-sided material. In
 * each frame `Begin` comes first, since it makes the mesh that `Add` fills, and `Show` last.
 * Beside it are a texture lookup with a fallback and a soft round dot made in code.
 */
#include "engine/motion/EffectMesh.h"

#include <algorithm>
#include <vector>

#include "engine/assets/AssetKinds.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/Texture.h"
#include "engine/render/renderers/Renderer.h"

void EffectMesh::Begin() {
    if (!_mesh) _mesh = std::make_shared<Mesh>();
    _mesh->positions.clear();
    _mesh->uvs.clear();
    _mesh->colors.clear();
    _mesh->indices.clear();
}

void EffectMesh::Add(const std::array<Vector3, 4>& corners, Color first, Color last) {
    // Rounds to the nearest step, so 0.5 becomes 128; parts are expected from 0 to 1.
    const auto byte = [](float part) { return static_cast<std::uint8_t>(part * 255 + 0.5f); };
    // Indices count through the whole mesh: the second face begins at 4 and gets the triangles 4,
    // 5, 6 and 4, 6, 7.
    const auto begin = static_cast<std::uint32_t>(_mesh->positions.size());
    for (int i = 0; i < 4; ++i) {
        const Color color = i < 2 ? first : last;
        _mesh->positions.push_back(corners[i]);
        // The corners get (0, 1), (1, 1), (1, 0) and (0, 0) in turn.
        _mesh->uvs.push_back({i == 1 || i == 2 ? 1 : 0, i < 2 ? 1 : 0});
        _mesh->colors.push_back({byte(color.r), byte(color.g), byte(color.b), byte(color.a)});
    }
    for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3})
        _mesh->indices.push_back(begin + corner);
}

void EffectMesh::Show(const std::shared_ptr<const Texture>& texture, int layer) {
    if (!_mesh || _mesh->indices.empty()) return;
    // The material is kept from frame to frame and made anew only for another texture.
    if (!_material || _texture != texture) {
        _texture = texture;
        _material = std::make_shared<Material>("Unlit", true);
        _material->twoSided = true;
        _material->Set("picture", texture);
    }
    _mesh->Changed();
    Renderer::DrawMesh(Matrix(1), _mesh, _material, layer);
}

std::shared_ptr<const Texture> FindTexture(const std::string& address,
                                           const std::shared_ptr<const Texture>& other) {
    const auto found = Assets::LoadNow<Texture>(address);
    return found ? found : other;
}

const std::shared_ptr<const Texture>& SoftDot() {
    static const auto& dot = *[] {
        constexpr int size = 32;
        std::vector<std::uint8_t> pixels;
        for (int i = 0; i < size * size; ++i) {
            const Vector2 place(i % size, i / size);
            const float away = glm::distance(place, Vector2((size - 1) / 2.0f)) / (size / 2);
            // Solid up to 8 pixels from the middle, then falling to clear at 16: at 12 pixels
            // `away` is 0.75 and alpha 0.5. The clamp keeps the corners, which lie farther out, at
            // 0.
            const float alpha = std::clamp(2 * (1 - away), 0.0f, 1.0f);
            pixels.insert(pixels.end(), {255, 255, 255, static_cast<std::uint8_t>(alpha * 255)});
        }
        return new std::shared_ptr<const Texture>(Texture::Make(size, size, pixels));
    }();
    return dot;
}
