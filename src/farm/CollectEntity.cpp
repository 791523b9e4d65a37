/*
 * Turns the server's word on a gathering into what the player sees: items fly off, the village's
 * tip is renewed and `OnCollectSuccessed` goes out.
 */
#include "farm/CollectEntity.h"

#include "events/FlyToRequests.h"
#include "events/WorldEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "world/village/StateBasicControl.h"
#include "world/village/VillageCollects.h"

COMPONENT(CollectEntity);

void CollectEntity::DisplayFlyObject(const std::vector<ItemData>& items) {
    if (items.empty()) return;
    RequestFlyObjectByItems request;
    request.Items = items;
    // One starting place for each item, all of them this entity's own.
    request.FromPositions.assign(items.size(), position());
    ZOREvent::Raise(request);
}

void CollectEntity::CollectSuccess(bool /*isSpirt*/) {
    ReFreshInfo(true);
}

void CollectEntity::ReFreshInfo(bool isSuccess) {
    if (auto* village = StateBasicControl::instance()) village->UpdateCollectTip(this);
    const auto& collects = PlayerData::Of<VillageCollects>();
    const bool isLeft = collects.GetCollectRemainTimes(PKeyDomain, PKeyCollectPoint, CollectPointIndex) > 0;
    // Only cleared here: a place that has something left keeps its flag as it was.
    if (!isLeft) IsCollect = false;
    if (isSuccess) ZOREvent::Raise(OnCollectSuccessed{isLeft});
}
