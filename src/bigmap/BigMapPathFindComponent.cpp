#include "bigmap/BigMapPathFindComponent.h"

#include <cmath>

COMPONENT(BigMapPathFindComponent);

namespace {
/// The remainder keeps the sign.
Vector3 InRegion(Vector3 place) {
    return {std::fmod(place.x, 800.0f), place.y, std::fmod(place.z, 800.0f)};
}
}  // namespace

bool BigMapPathFindComponent::Trace(Vector3 start, Vector3 target) {
    return TraceC::Ask(this, InRegion(start), InRegion(target)) != 0;
}

std::optional<Vector3> BigMapPathFindComponent::NextPosition() {
    const auto [position, found] = NextPositionC::DoOut(this);
    return found ? std::optional(position) : std::nullopt;
}
