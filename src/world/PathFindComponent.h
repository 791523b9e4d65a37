#pragma once

#include "native/TNativeCacheFunction.h"

/// Finds an entity's way over the village ground: the game library plans it and gives it out point by point.
class PathFindComponent : public NativeComponent {
public:
    /// Whether there is a way. It replaces the one before.
    bool Trace(Vector3 start, Vector3 target);
    /// The next point of the way; `posEnd` once it is used up.
    Vector3 NextPosition(Vector3 posEnd);
    void SetSpeed(float speed) { SetSpeedC::Do(this, speed); }
    /// Has the library show the heights that it went by.
    void ShowHeightCube() { ShowHeightCubeC::Do(this); }

    // Functions of the library

    /// 1 for the player's own entity.
    struct SetMainPlayer : TNativeCacheFunction<PathFindComponent, SetMainPlayer, std::int32_t> {};
    /// From, to, 0: gives 1 when there is a way.
    struct TraceC : TNativeCacheFunction<PathFindComponent, TraceC, Vector3, Vector3, std::int32_t> {};
    /// Gives the next point, and 1 when there was one.
    struct NextPositionC : TNativeCacheFunction<PathFindComponent, NextPositionC, Vector3, std::int32_t> {};
    struct SetSpeedC : TNativeCacheFunction<PathFindComponent, SetSpeedC, float> {};
    struct ShowHeightCubeC : TNativeCacheFunction<PathFindComponent, ShowHeightCubeC> {};
};
