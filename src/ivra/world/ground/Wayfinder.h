#pragma once

#include <algorithm>
#include <vector>

#include "engine/math/Vector.h"
#include "ivra/core/Twin.h"

/// What the client's path finders share: a way is looked for, then its places are given out one by one.
template <std::vector<Vector3> (*FindWay)(Vector3 from, Vector3 to)>
struct Wayfinder : Twin {
    void TraceC(Vector3& from, Vector3& target, std::int32_t& found) {
        _way = FindWay(from, target);
        std::ranges::reverse(_way);
        found = !_way.empty();
    }
    void NextPositionC(Vector3& place, std::int32_t& found) {
        found = !_way.empty();
        if (!found) return;
        place = _way.back();
        _way.pop_back();
    }

protected:
    std::vector<Vector3> _way;  // the next place is the last
};
