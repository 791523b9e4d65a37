#pragma once

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/math/Vector.h"
#include "ivra/core/Twin.h"

/// What the client's path finders share: a way is looked for, then its places are given out one by one.
template <std::vector<Vector3> (*FindWay)(Vector3 from, Vector3 to)>
struct Wayfinder : Twin {
    void TraceC(Vector3& from, Vector3& target, std::int32_t& found) { Follow(FindWay(from, target), found); }
    void NextPositionC(Vector3& place, std::int32_t& found) {
        found = !_way.empty();
        if (!found) return;
        place = _way.back();
        _way.pop_back();
    }

protected:
    void Follow(std::vector<Vector3> way, std::int32_t& found) {
        _way = std::move(way);
        std::ranges::reverse(_way);
        found = !_way.empty();
    }

    std::vector<Vector3> _way;  // the next place is the last
};
