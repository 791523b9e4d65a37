#pragma once

#include <memory>
#include <string_view>

#include "engine/math/Rotation.h"

class Camera;
class Copies;
class Material;
class Mesh;
class Painter;
class RenderTexture;
class Texture;

/// Draws the world through the main camera into a texture, and the interface over it.
namespace Renderer {

/// Draws shadows, previews and the world. What the interface hides is drawn now and then, so that all it
/// needs is at hand when it is seen.
void DrawWorld(bool isHidden = false);
/// Draws what a camera sees into its texture at once, also when it is off. With a shader everything is drawn
/// by that one.
void DrawNow(const Camera& camera, std::string_view shader = {});
/// `version` grows when the painter holds something new. False when the picture is still the last one.
bool DrawInterface(const Painter& painter, int version);

/// Size of the world's texture as a share of the picture's.
void SetRenderScale(float scale);
float RenderScale();
/// Whether the world's texture is smoothed where it is smaller than the picture, as it is at first.
void SetSmoothWorld(bool smooth);
/// Whether what is done to the world's picture is done to the interface, too.
void SetInterfaceEffects(bool on);

/// Shows a mesh in this frame only.
void DrawMesh(const Matrix& matrix, std::shared_ptr<const Mesh> mesh,
              std::shared_ptr<const Material> material, int layer = 0);
/// The same for many copies, which are drawn at once.
void DrawCopies(std::shared_ptr<const Copies> copies, std::shared_ptr<const Material> material, int layer = 0,
                bool castsShadow = false);

/// Draws a texture over all of another one, through the material's `vec4 Look()` (`ui/Graphic.h`) if there is
/// any. A texture is never drawn into itself: what goes on from step to step needs two in turn.
void Blit(const Texture& from, const RenderTexture& to, const Material* material = nullptr);

}  // namespace Renderer
