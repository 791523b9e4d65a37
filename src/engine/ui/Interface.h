#pragma once

#include <vector>

#include "engine/math/Vector.h"

class Object;
class Painter;

/// The interface as a whole: one canvas, 720 units high, one unit a picture pixel. All that lies in it has a
/// `UIRect`.
namespace Interface {

/// The top of everything in the interface; its rectangle is the picture. Kept over scenes.
Object* Root();

/// Lays out what has changed, tells about changed sizes, and lays out what these change.
void Layout();
/// Lays out one object now, innermost first, so that its size can be read.
void LayoutNow(Object& object);

/// What is to be drawn, made anew only when something has changed.
const Painter& Paint();
/// Something looks different.
void Repaint();
/// How often the interface was painted anew since the start.
int PaintCount();

/// All shown objects under a point of the picture, front to back; without `all` those that take touches.
std::vector<Object*> ObjectsAt(Vector2 point, bool all = false);

}  // namespace Interface
