#include "world/PathFindComponent.h"

COMPONENT(PathFindComponent);

static_assert(BlockSizes<PathFindComponent::TraceC, PathFindComponent::NextPositionC> == std::array{28, 16});

bool PathFindComponent::Trace(Vector3 start, Vector3 target) {
    return std::get<2>(TraceC::DoInOut(this, start, target, 0)) != 0;
}

Vector3 PathFindComponent::NextPosition(Vector3 posEnd) {
    const auto [position, found] = NextPositionC::DoOut(this);
    return found ? position : posEnd;
}
