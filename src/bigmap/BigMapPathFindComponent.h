#pragma once

#include <optional>

#include "native/TNativeCacheFunction.h"

/// Finds a caravan's way over a region of the big map. The game library counts from the region's corner, 0 to
/// 800 along both axes.
class BigMapPathFindComponent : public NativeComponent {
public:
    /// Whether there is a way between two places of one region.
    bool Trace(Vector3 start, Vector3 target);
    /// The next point of the way, as a place on the map in that region; none once it is used up, and without
    /// a map.
    std::optional<Vector3> NextPosition(std::uint32_t regionID);

    /// From, to, 0: gives 1 when there is a way.
    struct TraceC : TNativeCacheFunction<BigMapPathFindComponent, TraceC, Vector3, Vector3, std::int32_t> {};
    /// Gives the next point, and 1 when there was one.
    struct NextPositionC
        : TNativeCacheFunction<BigMapPathFindComponent, NextPositionC, Vector3, std::int32_t> {};
};
