#pragma once

#include "engine/math/Vector.h"

class Material;
class Painter;
class RenderTexture;
class Texture;

/// Draws the interface's triangles onto the texture that is in use, which shows so much of the picture. They
/// are sent to the graphics card only when `version` has changed.
void DrawPaint(const Painter& painter, int version, Vector2 size);
/// Stretches a layer of the picture over all of the surface that is in use, whose top or lowest row comes
/// first.
void DrawLayer(const RenderTexture& layer, bool topFirst);
/// The same for the one on which the interface was painted. Unless that covers all, its colours are
/// multiplied by their alpha, and only the parts with shapes on them are drawn.
void DrawPainted(const RenderTexture& layer, const Painter& painter, int version, bool topFirst);
/// Like `Renderer::Blit`, for looks that read no places between pixels: without a graphics card, blending
/// takes long.
void BlitPixels(const Texture& from, const RenderTexture& to, const Material& look);
/// Copies the picture, with its edges as smooth as if they had been drawn with several samples a pixel. The
/// copy needs a depth.
void SmoothEdges(const RenderTexture& from, const RenderTexture& to);
