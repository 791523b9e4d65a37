#pragma once

#include <map>

#include "engine/core/Panel.h"
#include "engine/ui/graphics/Picture.h"
#include "hud/map/MapMarks.h"
#include "player/CacheLoginData.h"

class RoundInlay;

/// The small map of a village or dungeon. The place's picture moves under the player's mark, which turns with
/// the player, as a cone does with the camera; villagers with quests are marked, the far ones on the rim.
///
/// It also keeps the buildings of the player's own village that the local map shows.
class UIMiniMap : public Panel {
public:
    /// The player enters a place: takes its picture. What is known of buildings is forgotten.
    void InitMiniMapInfo(std::int32_t sceneId = CacheLoginData::GetNowSceneId());
    /// Takes the villagers off.
    void CleanAllDatas();
    /// The player is at home. Elsewhere neither villagers nor buildings are kept.
    static bool IsPlayerVillage();

    void UpdateQuestData(const RequestUIMapDisplayIcon& questData);
    const std::map<std::int32_t, MiniMapNpcQuestData>& QuestDatas() const { return _questDatas; }

    // Buildings by their ids, and whether maps show them. Only the first of these adds one.

    void UpdateBuildingData(std::uint64_t buildingID, Vector3 buildPos, bool isShow);
    void UpdateBuildingPosition(std::uint64_t buildingID, Vector3 buildPos);
    void UpdateBuildingShow(std::uint64_t buildingID, bool isShow);
    void RemoveBuildingData(std::uint64_t buildingID);
    const std::map<std::uint64_t, MapIconData>& BuildingDatas() const { return _buildingDatas; }

    void Bind(Binder& bind) override;

protected:
    void Shown() override;

private:
    void Refresh();
    void Scroll(Vector3 player);
    void Place(const MiniMapNpcQuestData& villager) const;
    void ShowLand(Vector3 player);
    MapIconData* FindBuilding(std::uint64_t buildingID);

    Ref<Picture> MiniMapImg;
    Ref<UIRect> PlayerLocation, PlayerView;
    float ViewZEulerOffset = 0;  // degrees from the camera's direction to the cone's
    Ref<Object> QuestGroup, LandRoot;
    Ref<UIMapIcon> DefaultIconObj;
    float pixelsPerUnit = 1;  // of the place's pictures

    std::map<std::int32_t, Ref<RoundInlay>> _land;  // by slot
    std::map<std::uint64_t, MapIconData> _buildingDatas;
    std::map<std::int32_t, MiniMapNpcQuestData> _questDatas;
    float _miniMapProportion = 1;
};

/// A picture that is cut to the largest circle, or ellipse, in its rectangle.
class RoundPicture : public Picture {
public:
    void Paint(Painter& painter) override;
};

/// What lies on a round picture, and may be turned: nothing of it is seen outside of the circle.
class RoundInlay : public Picture {
public:
    /// In its own units.
    void SetCircle(Vector2 middle, float radius);
    void Paint(Painter& painter) override;

private:
    Vector2 _middle{0, 0};
    float _radius = 0;
};
