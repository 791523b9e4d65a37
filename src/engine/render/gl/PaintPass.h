#pragma once

class Painter;

/// Draws the interface's triangles onto the surface that is in use, of the picture's size, with its top or
/// its lowest row first. They are sent to the graphics card only when `version` has changed.
void DrawPaint(const Painter& painter, int version, bool topFirst);
