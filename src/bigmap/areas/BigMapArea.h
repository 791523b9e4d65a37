#pragma once

#include "data/rows/MapRows.h"
#include "world/entities/ObjectEntity.h"

/// The ground of an area near the camera, with what the map itself has there.
class BigMapArea : public ObjectEntity {
public:
    MapAreaLayout mapAreaLayout{};
    /// It is wanted by the current view; else it may show another area.
    bool isUsed = true;
    /// Parent of its strongholds.
    Ref<Object> strongholdRoot;

    /// Shows that area: `entityID`. False when its region is unknown.
    bool LoadFromTable(std::int32_t areaID, const MapAreaLayout& row);
    /// Shows whether it is locked. `playAni` lets one that has just been opened show it.
    void UpdateLock(bool playAni);
};
