/*
 * Asks the native library for a way within a region and turns its answers into map positions.
 * Trace takes both ends into the region's own coordinates, and NextPosition adds the region's
 * corner to each point it gets.
 */
#include "bigmap/BigMapPathFindComponent.h"

#include <cmath>

#include "bigmap/places/BigMapRegion.h"
#include "bigmap/view/BigMapView.h"
#include "protocol/BigMapGrid.h"

COMPONENT(BigMapPathFindComponent);

namespace {
/// The remainder keeps the sign.
Vector3 InRegion(Vector3 place) {
    // With a width of 800, x = 1700 becomes 100.
    constexpr float width = BigMapGrid::width;
    return {std::fmod(place.x, width), place.y, std::fmod(place.z, width)};
}
}  // namespace

bool BigMapPathFindComponent::Trace(Vector3 start, Vector3 target) {
    return TraceC::Ask(this, InRegion(start), InRegion(target)) != 0;
}

std::optional<Vector3> BigMapPathFindComponent::NextPosition(std::uint32_t regionID) {
    const auto [position, found] = NextPositionC::DoOut(this);
    const bool isThere = found && BigMapView::instance();
    const BigMapRegion* region = isThere ? BigMapRegion::FindRegion(regionID, true) : nullptr;
    return region ? std::optional(position + region->pos) : std::nullopt;
}
