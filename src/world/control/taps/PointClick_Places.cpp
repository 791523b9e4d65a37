/*
 * Passes touches on a building to the Building above it, and lets the street sign offer land once
 * the player has walked there. For buildings, _down links the calls: a press sets it, and a click
 * or a long press that was carried out clears it.
 */
#include "world/control/taps/PointClick_Places.h"

#include "events/BuildingEvents.h"
#include "events/ZOREvent.h"
#include "ui/TutorialManager2.h"
#include "world/domain/Building.h"
#include "world/entities/players/PlayerEntity.h"

COMPONENT(PointClick_Building);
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
    // True stops the asking: this press didn't begin here or has been dealt with.
    if (!_down) return true;
    // While building is locked, _down stays set and the question comes again in the next frame.
    if (!TutorialManager2::checkSystemPassTeachLock(TutorialSystemLockType::Build)) return false;
    Building* building = object->GetAbove<Building>();
    if (!building) return false;
    _down = false;
    building->DoEvent_LongPress();
    return true;
}

// Street sign

bool PointClick_StreetSigh::OnObjectClick() {
    PlayerEntity::WalkTo(object->transform.Position(), 1,
                         {this, [] { ZOREvent::Raise(RequestUnlockLand{}); }});
    return true;
}
