#pragma once

#include <map>
#include <vector>

#include "engine/math/Vector.h"
#include "ui/UIBase.h"

class BigMapEntity;
class BigMapRegion;
class MapOutline;
class Text;

/// The small map of the region that the camera is in: what the camera sees of it, towns, the player's
/// village and those of the guild, and where the player's caravans rest.
class UIMiniWorldMap : public UIBase {
public:
    /// Units or caravans have changed, or the camera has moved.
    void UpdateUnit();
    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;
    void Update() override;

private:
    enum IconType { Self, Guild, Stay, Station };

    const BigMapRegion* RegionInView() const;
    /// From cells of a region to the map's own units.
    Vector2 MiniMapPos(Vector2 cell) const;
    Object* AddIcon(IconType type, Vector3 place);
    void UpdateVillages(const BigMapRegion& region);
    void UpdateCaravans(const BigMapRegion& region);

    void BtnClick_Coord();
    void BtnClick_ServerList();

    Ref<UIRect> mapRect;
    Ref<Object> mapUnitRoot;
    Ref<MapOutline> mapRange;
    Ref<Text> mapCoord, mapName;
    std::vector<Ref<Object>> mapUnitTemplate;  // by IconType

    std::map<std::int64_t, Ref<Object>> mapUnitDynamic;  // villages, by their units' ids
    std::map<std::uint32_t, Ref<Object>> _resting;       // by cells of the own region
    std::uint32_t _region = 0;                           // whose icons are shown
    bool _isOutdated = false;                            // units have come or changed
};
