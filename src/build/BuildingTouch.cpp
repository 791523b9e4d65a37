// What a tap on a building does.

#include "world/World.h"
#include "world/domain/Building.h"

void Building::DoEvent_Down() {}

bool Building::DoEvent_Click() {
    if (modelStatus != ModelStatus::Finish) return false;
    DealFinish();
    return true;
}

void Building::DealFinish() {
    if (modelStatus == ModelStatus::Finish && World::Instance()) World::Instance()->Q_Finish(BuildingID);
}

void Building::DoEvent_LongPress() {}
