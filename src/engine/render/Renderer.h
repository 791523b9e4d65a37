#pragma once

#include <memory>

class Painter;
class Texture;

/// Draws the world through the main camera into a texture, and the interface over it.
namespace Renderer {

/// Tells about visibility, then draws shadows, previews and the world. Drawn only when a picture is wanted.
void DrawWorld();
/// `version` grows when the painter holds something new.
void DrawInterface(const Painter& painter, int version);

/// Size of the world's texture as a share of the picture's.
void SetRenderScale(float scale);
float RenderScale();

}  // namespace Renderer
