#pragma once

#include <array>
#include <memory>
#include <string>

#include "engine/math/Vector.h"

class Material;
class Mesh;

/// Small see-through faces of the world that are made anew for each picture: particles and trails.
class EffectMesh {
public:
    /// Forgets the faces of the picture before.
    void Begin();
    /// Corners in the world, in turn; the first colour counts for the first two.
    void Add(const std::array<Vector3, 4>& corners, Color first, Color last);
    /// In this frame's picture.
    void Show(const std::string& texture, int layer);

private:
    std::shared_ptr<Mesh> _mesh;
    std::shared_ptr<Material> _material;
    std::string _texture;
};
