#pragma once

#include "engine/math/Vector.h"

class Object;

/// A plain box with sides of one unit, for marking places.
Object* MakeCube(Vector3 middle, Object* parent = nullptr);
