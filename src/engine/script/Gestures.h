#pragma once

#include <string>

#include "engine/core/time/Routine.h"
#include "engine/math/Vector.h"

// What a person's hands do, played over as many frames as it takes. Places are picture pixels.
namespace Script {

Routine Tap(Vector2 point);
Routine Drag(Vector2 from, Vector2 to, float seconds);
/// The finger goes there and stays, until the release.
Routine Hold(Vector2 point);
Routine Release();
/// Two fingers side by side, so far apart at first, then so far.
Routine Pinch(Vector2 middle, float from, float to, float seconds);
/// The mouse's wheel, in notches.
Routine Wheel(Vector2 place, float notches);
Routine PressKey(std::string key);
/// Throws when no text field takes it.
Routine Type(std::string text);

}  // namespace Script
