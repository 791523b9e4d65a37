#pragma once

#include <vector>

#include "data/rows/MapRows.h"
#include "world/entities/ObjectEntity.h"

class BigMapEntity;
class BigMapFoggy;
class ShowInfo_Other;

/// The ground of an area near the camera, with what the map itself has there. Locked, it lies under clouds,
/// and a lock over it may open the land. `entityID` is the area's id.
class BigMapArea : public ObjectEntity {
public:
    MapAreaLayout mapAreaLayout{};
    /// It is wanted by the current view; else it may show another area.
    bool isUsed = true;
    /// Parent of its strongholds.
    Ref<Object> strongholdRoot;

    /// Shows that area. False when its region is unknown.
    bool LoadFromTable(std::int32_t areaID, const MapAreaLayout& row);
    /// Shows whether it is locked. `playAni` lets one that has just been opened show it.
    void UpdateLock(bool playAni);
    bool IsLock() const;
    void Unload() override;

    /// Where an area lies in its region, by row id or full key.
    static Vector3 AreaPosition(std::int32_t areaKey);

    // Strongholds that no area needs now, for the next ones

    static void CreatePool();
    static void ClearPool();

protected:
    void Attached() override;

private:
    void ShowLocked();
    void ShowOpen(bool playAni);
    void AskUnlock();

    void LoadStrongholds();
    void LoadStronghold(std::int32_t key);
    void ReleaseStrongholds();
    void LoadWeather();
    void UpdateWeather();

    Ref<ShowInfo_Other> iconLock;
    Ref<BigMapFoggy> _foggy;
    std::vector<Ref<BigMapEntity>> strongholdEntities;
    std::int64_t _strongholdsOf = 0;  // the area that they belong to; 0: there are none
    Ref<ObjectEntity> weatherEntity;
    bool lockState = false;  // it was last shown locked
};

/// Keeps spare strongholds as long as the map is there: it sits on its root.
class BigMapRootObject : public Component {
protected:
    void Attached() override { BigMapArea::CreatePool(); }
    void Destroyed() override { BigMapArea::ClearPool(); }
};
