/*
 * Answers two path finders of the client: one gives out the places that ground::FindWay returns,
 * the other just the target itself. Both work in two steps: TraceC stores a way, then
 * NextPositionC hands out one place per call until found is 0. A new TraceC replaces whatever was
 * left of the way before.
 */
#include <algorithm>
#include <optional>

#include "ivra/core/Twin.h"
#include "ivra/world/Ground.h"

namespace {

struct PathFindComponent : Twin {
    /// Everybody finds their way alike.
    void SetMainPlayer(std::int32_t&) {}
    void TraceC(Vector3& from, Vector3& target, std::int32_t& found) {
        _way = ground::FindWay(from, target);
        // Turned round so that NextPositionC can take the next place off the back without moving
        // the rest: A, B, C is kept as C, B, A, and A is popped first.
        std::ranges::reverse(_way);
        found = !_way.empty();
    }
    void NextPositionC(Vector3& place, std::int32_t& found) {
        found = !_way.empty();
        if (!found) return;
        place = _way.back();
        _way.pop_back();
    }

private:
    std::vector<Vector3> _way;  // the next place is the last
};
TWIN(PathFindComponent) {
    twins.Function("SetMainPlayer", &PathFindComponent::SetMainPlayer);
    twins.Function("TraceC", &PathFindComponent::TraceC);
    twins.Function("NextPositionC", &PathFindComponent::NextPositionC);
}

/// A straight way to the target, given out once.
struct BigMapPathFindComponent : Twin {
    void TraceC(Vector3&, Vector3& target, std::int32_t& found) {
        _next = target;
        found = 1;
    }
    void NextPositionC(Vector3& place, std::int32_t& found) {
        // After a TraceC the first call finds the target, a second one gets 0 and a default place.
        found = _next.has_value();
        place = _next.value_or(Vector3{});
        _next.reset();
    }

private:
    std::optional<Vector3> _next;
};
TWIN(BigMapPathFindComponent) {
    twins.Function("TraceC", &BigMapPathFindComponent::TraceC);
    twins.Function("NextPositionC", &BigMapPathFindComponent::NextPositionC);
}

}  // namespace
