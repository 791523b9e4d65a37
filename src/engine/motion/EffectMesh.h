#pragma once

#include <array>
#include <memory>
#include <string>

#include "engine/math/Vector.h"

class Material;
class Mesh;
class Texture;

/// Small see-through faces of the world that are made anew for each picture: particles and trails.
class EffectMesh {
public:
    /// Forgets the faces of the picture before.
    void Begin();
    /// Corners in the world, in turn; the first colour counts for the first two.
    void Add(const std::array<Vector3, 4>& corners, Color first, Color last);
    /// In this frame's picture.
    void Show(const std::shared_ptr<const Texture>& texture, int layer);

private:
    std::shared_ptr<Mesh> _mesh;
    std::shared_ptr<Material> _material;
    std::shared_ptr<const Texture> _texture;
};

/// By its address, or the other one when it is missing or none is named.
std::shared_ptr<const Texture> FindTexture(const std::string& address,
                                           const std::shared_ptr<const Texture>& other);
/// White in the middle, clear at the edge.
const std::shared_ptr<const Texture>& SoftDot();
