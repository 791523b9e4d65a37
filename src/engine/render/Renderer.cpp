/*
 * Draws nothing and keeps no scale: `RenderScale` is 1 throughout.
 */
#include "engine/render/Renderer.h"

namespace Renderer {
void DrawWorld() {}
void DrawInterface(const Painter&, int) {}
void SetRenderScale(float) {}
float RenderScale() {
    return 1;
}
}  // namespace Renderer
