#pragma once

#include "engine/math/Rotation.h"

class Camera;
class Shown;
class Sun;

/// Draws what keeps the sun off as the sun sees it, around what the camera sees, and leaves it in its texture
/// unit. Gives the matrix from the world to that picture.
Matrix DrawShadowMap(const Shown& shown, const Camera& camera, const Sun& sun);
/// Until the next one is drawn.
void FreeShadowMap();
