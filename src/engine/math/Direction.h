#pragma once

#include "engine/math/Vector.h"

/// With length 1; zero stays zero.
Vector3 Normalized(Vector3 vector);

/// In degrees, 0 to 180; 0 when either is zero.
float AngleBetween(Vector3 a, Vector3 b);

/// Gives both length 1 and turns `tangent`, within their plane, until it stands square on `normal`.
void MakeOrthonormal(Vector3& normal, Vector3& tangent);
