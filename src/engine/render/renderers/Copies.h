#pragma once

#include <memory>
#include <span>

#include "engine/math/Bounds.h"
#include "engine/math/Rotation.h"

class Mesh;
class Texture;

/// Copies of a mesh that are drawn at once (`Renderer::DrawCopies`). They stay where they are, and so are
/// sent to the graphics card only once: whoever moves some makes new ones.
class Copies {
public:
    /// Each may have four numbers of its own, by which the mesh's colours are multiplied.
    Copies(std::shared_ptr<const Mesh> mesh, std::span<const Matrix> places,
           std::span<const Vector4> colors = {});

    const std::shared_ptr<const Mesh>& GetMesh() const { return _mesh; }
    int Count() const { return _count; }
    /// Around all of them.
    const Bounds& GetBounds() const { return _bounds; }
    /// Four pixels each, 256 a row. The last rows of the matrices, which say nothing of a place, hold the
    /// colours.
    const Texture& Matrices() const { return *_matrices; }

private:
    std::shared_ptr<const Mesh> _mesh;
    int _count;
    Bounds _bounds;
    std::shared_ptr<const Texture> _matrices;
};
