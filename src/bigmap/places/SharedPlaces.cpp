// Players tell each other of places in the chat: the way from there to the map.

#include "bigmap/WorldList.h"
#include "bigmap/camera/BigMapCameraAnimation.h"
#include "bigmap/places/BigMapRegion.h"
#include "bigmap/windows/UIBigMapTouch.h"
#include "events/BigMapEvents.h"
#include "events/RegEvent.h"
#include "events/ZOREvent.h"
#include "protocol/BigMapGrid.h"
#include "session/StateManager.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/control/UIBasicControlCamera.h"

/// Within the region that the camera looks at, as near as it is.
static void FlyTo(const RequestJumpToCoordinate& place) {
    const UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    BigMapCameraAnimation* flight = BigMapCameraAnimation::instance();
    if (!camera || !flight) return;
    const Vector3 focus = camera->Pivot()->transform.Position();
    const BigMapRegion* region = BigMapRegion::FindRegion(focus.x, focus.z);
    if (!region) return;
    UIBigMapTouch::CloseUI();  // what tells of another place
    flight->Play(region->pos + Vector3(place.X, 0, place.Y), camera->zoom());
    place.Leaves();
}

static const RegEvent listeners[] = {+[](const RequestJumpToCoordinate& place) {
    constexpr std::int32_t mapIsClosed = 1900002;
    if (StateManager::IsState<StateBigMap>()) return FlyTo(place);
    ZOREvent::Raise(OnLeaveForBigMap{});
    const bool isAsked = ZORProtocol::Q_QueryWorldList(BigMapGrid::GridAt(place.X, place.Y));
    isAsked ? place.Leaves() : UIPromptMessage::CenterMsg(mapIsClosed);
}};
