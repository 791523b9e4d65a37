#pragma once

#include "engine/math/Vector.h"

class Painter;
class RenderTexture;

/// Draws the interface's triangles onto the texture that is in use, which shows so much of the picture. They
/// are sent to the graphics card only when `version` has changed.
void DrawPaint(const Painter& painter, int version, Vector2 size);
/// Stretches a layer of the picture over all of the surface that is in use, whose top or lowest row comes
/// first. One that doesn't cover what is there has colours that are multiplied by their alpha.
void DrawLayer(const RenderTexture& layer, bool topFirst, bool covers);
