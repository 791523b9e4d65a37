#include <optional>

#include "ivra/core/Twin.h"
#include "ivra/world/Ground.h"

namespace {

/// A straight way to the target, given out once.
template <bool onGround>
struct StraightWay : Twin {
    void TraceC(Vector3&, Vector3& target, std::int32_t& found) {
        _next = target;
        if (onGround) _next->y = ground::HeightAt(target);
        found = 1;
    }
    void NextPositionC(Vector3& place, std::int32_t& found) {
        found = _next.has_value();
        place = _next.value_or(Vector3{});
        _next.reset();
    }

private:
    std::optional<Vector3> _next;
};

struct PathFindComponent : StraightWay<true> {
    /// Everybody finds their way alike.
    void SetMainPlayer(std::int32_t&) {}
};
TWIN(PathFindComponent) {
    twins.Function("SetMainPlayer", &PathFindComponent::SetMainPlayer);
    twins.Function("TraceC", &PathFindComponent::TraceC);
    twins.Function("NextPositionC", &PathFindComponent::NextPositionC);
}

struct BigMapPathFindComponent : StraightWay<false> {};
TWIN(BigMapPathFindComponent) {
    twins.Function("TraceC", &BigMapPathFindComponent::TraceC);
    twins.Function("NextPositionC", &BigMapPathFindComponent::NextPositionC);
}

}  // namespace
