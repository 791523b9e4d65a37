/*
 * Answers taps and presses on buildings, gathering places and the street sign. A building passes
 * them to the Building above it, while the other two send the main player walking and do nothing
 * without one.
 */
#include "world/control/PointClick_Places.h"

#include "build/UIDBSetUnlock.h"
#include "events/WorldEvents.h"
#include "events/ZOREvent.h"
#include "farm/gathering/CollectEntity.h"
#include "ui/TutorialManager2.h"
#include "world/PathFindComponent.h"
#include "world/domain/Building.h"
#include "world/entities/PlayerEntity.h"

COMPONENT(PointClick_Building);
COMPONENT(PointClick_Nature);
COMPONENT(PointClick_StreetSigh);

// Building

bool PointClick_Building::OnObjectPointerDown() {
    Building* building = object->GetAbove<Building>();
    if (!building) return false;
    _down = true;
    building->DoEvent_Down();
    return true;
}

bool PointClick_Building::OnObjectClick() {
    _down = false;
    Building* building = object->GetAbove<Building>();
    return building && building->DoEvent_Click();
}

bool PointClick_Building::OnObjectLongPress() {
    constexpr std::int32_t moveBuildings = 113000102;
    // _down is cleared further on, so a long press is carried out once for each pointer down.
    if (!_down) return true;
    // When this refuses, _down stays set and the same press can be tried again.
    if (!TutorialManager2::checkSystemPassTeachLock(moveBuildings)) return false;
    Building* building = object->GetAbove<Building>();
    if (!building) return false;
    _down = false;
    building->DoEvent_LongPress();
    return true;
}

// Things to gather

void PointClick_Nature::Created() {
    IObjectPointCLick::Created();
    _entity = object->Get<CollectEntity>();
    // Read once, at creation: a later change of the attribute isn't seen here.
    if (_entity) m_radius = _entity->fightAttribute.radius;
}

bool PointClick_Nature::OnObjectClick() {
    PlayerEntity* player = PlayerEntity::mainPlayer();
    if (!player) return true;
    if (!_entity) {
        player->pathFind()->MovePath(object->transform.Position(), m_radius, true, {}, true);
        return true;
    }
    // GuidePoint is approached with a radius of 0, and the selection is requested in this same
    // call, without waiting for the arrival.
    player->pathFind()->MovePath(_entity->GuidePoint, 0, true, {}, true);
    if (_entity->IsCollect()) ZOREvent::Raise(RequestSelectCollectionPoint{_entity});
    return true;
}

// Street sign

bool PointClick_StreetSigh::OnObjectClick() {
    // The window opens through the callback given to the walk, not at the tap itself.
    if (PlayerEntity* player = PlayerEntity::mainPlayer())
        player->pathFind()->MovePath(object->transform.Position(), 1, true,
                                     {this, [](BlockEntity&) { UIDBSetUnlock::Open(); }}, true);
    return true;
}
