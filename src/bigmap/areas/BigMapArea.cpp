#include "bigmap/areas/BigMapArea.h"

COMPONENT(BigMapArea);

bool BigMapArea::LoadFromTable(std::int32_t areaID, const MapAreaLayout& row) {
    mapAreaLayout = row;
    entityID = areaID;
    isUsed = true;
    return true;
}

void BigMapArea::UpdateLock(bool /*playAni*/) {}
