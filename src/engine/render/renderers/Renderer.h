#pragma once

#include <memory>

#include "engine/math/Rotation.h"

class Material;
class Mesh;
class Painter;
class Texture;

/// Draws the world through the main camera into a texture, and the interface over it.
namespace Renderer {

/// Draws shadows, previews and the world. Drawn only when a picture is wanted.
void DrawWorld();
/// `version` grows when the painter holds something new.
void DrawInterface(const Painter& painter, int version);

/// Size of the world's texture as a share of the picture's.
void SetRenderScale(float scale);
float RenderScale();

/// Shows a mesh in this frame only.
void DrawMesh(const Matrix& matrix, std::shared_ptr<const Mesh> mesh,
              std::shared_ptr<const Material> material, int layer = 0);

}  // namespace Renderer
