#pragma once

#include "engine/math/Rotation.h"

/// From the ground to the maps of a place and back. Their first two numbers are the ground's x and z. A
/// proportion is map units a unit of the ground; a scale is how far a map is zoomed in.
namespace MapManager {

/// Half the small map's width.
inline constexpr float MINIMAP_RADIUS = 75;

/// What maps show in their middle: that of the place's land, or the world's origin where there is none. The
/// places below are counted from there.
Vector3 Middle();

// The small map, with the player in its middle

/// How far the map itself is moved for that.
Vector3 PlayerPosToMiniMap(Vector3 playerPos, float proportion);
/// From the middle; what is too far away lies on the rim, in its direction.
Vector3 ObjectPosToMiniMap(Vector3 playerPos, Vector3 objectPos, float proportion);

// The large map

Vector3 ObjectPosToMap(Vector3 objectPos, float mapScale, float proportion);
/// Where a tap on the map leads; the height is 0.
Vector3 ClickPosToMovePos(Vector3 mapPos, float mapScale, float proportion);
/// Where a mark lies once the map is zoomed otherwise.
Vector3 DestinationChange(Vector3 shownPos, float scaleWhenTapped, float scaleNow);

/// The turn of an arrow for a direction in degrees.
Quaternion PlayerRotationInMap(float direction);

}  // namespace MapManager
