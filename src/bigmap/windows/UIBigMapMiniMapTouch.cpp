/*
 * Turns a touch on the small map into a camera flight within the region that the camera's pivot is
 * in. Touching and dragging both end in FlyTo, which does nothing without a camera, a flight or a
 * region.
 */
#include "bigmap/windows/UIBigMapMiniMapTouch.h"

#include <glm/common.hpp>

#include "bigmap/camera/BigMapCameraAnimation.h"
#include "bigmap/places/BigMapRegion.h"
#include "bigmap/windows/UIBigMapTouch.h"
#include "engine/ui/UIRect.h"
#include "protocol/BigMapGrid.h"
#include "world/control/UIBasicControlCamera.h"

COMPONENT(UIBigMapMiniMapTouch);

void UIBigMapMiniMapTouch::PointerDown(PointerEvent& event) {
    UIBigMapTouch::CloseUI();  // what tells about a place stands beside it
    FlyTo(event.position);
}

void UIBigMapMiniMapTouch::FlyTo(Vector2 point) const {
    constexpr float width = BigMapGrid::width;
    const UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    BigMapCameraAnimation* flight = BigMapCameraAnimation::instance();
    if (!camera || !flight) return;
    const Vector3 from = camera->Pivot()->transform.Position();
    const BigMapRegion* region = BigMapRegion::FindRegion(from.x, from.z);
    if (!region) return;
    const UIRect& area = *object->Rect();
    const Rect room = area.LocalRect();
    // The touch becomes a share of the area, then a cell: 50 units from the left of an area 200
    // wide is 0.25, and so column 200 of 800.
    const Vector2 share = (area.ScreenToLocal(point) - Vector2(room.x, room.y)) / area.Size();
    // A finger that leaves the map doesn't lead into the next region.
    const Vector2 cell = glm::clamp(share * width, Vector2(0), Vector2(width - 1));
    // The present zoom is passed along, so only the place changes.
    flight->Play(region->pos + Vector3(cell.x, 0, cell.y), camera->zoom());
}
