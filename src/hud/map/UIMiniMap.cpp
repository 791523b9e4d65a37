#include "hud/map/UIMiniMap.h"

#include <array>
#include <cmath>
#include <numbers>

#include "data/GameDataManager.h"
#include "data/rows/SystemRows.h"
#include "engine/core/time/Timers.h"
#include "engine/ui/Painter.h"
#include "engine/ui/UIRect.h"
#include "events/QuestEvents.h"
#include "hud/map/MapManager.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "ui/look/IconManager.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/entities/players/PlayerEntity.h"

COMPONENT(UIMiniMap);
COMPONENT(RoundPicture);

void UIMiniMap::Bind(Binder& bind) {
    BIND_FIELDS(bind, MiniMapImg, PlayerLocation, PlayerView, ViewZEulerOffset, QuestGroup, DefaultIconObj,
                pixelsPerUnit);
}

void UIMiniMap::InitMiniMapInfo() {
    _buildingDatas.clear();
    const auto scene = GameDataManager::GetData<SceneList>(CacheLoginData::GetNowSceneId(), Key::Any, false);
    if (scene) _miniMapProportion = scene->MinimapScale;
    IconManager::GetRawImageIcon(MiniMapImg, scene ? scene->Minimap._String() : "",
                                 {this, &UIMiniMap::Refresh});
}

void UIMiniMap::CleanAllDatas() {
    QuestGroup->DestroyChildren();
    _questDatas.clear();
}

bool UIMiniMap::IsPlayerVillage() {
    return CacheLoginData::UnitType == eBigMapUnitType::Village &&
           static_cast<std::uint32_t>(CacheLoginData::village_id()) ==
               PlayerData::Of<PlayerProfile>().village.VillageId;
}

// What moves

void UIMiniMap::Shown() {
    constexpr float UPDATE_MINIMAP_STATUS_TIME = 0.5f;
    CallEvery({WhileShown(), [this] { Refresh(); }}, UPDATE_MINIMAP_STATUS_TIME);
}

void UIMiniMap::Refresh() {
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    if (!player) return;
    Scroll(player->position());
    PlayerLocation->object->transform.SetLocalRotation(MapManager::PlayerRotationInMap(player->direction()));
    if (const auto* camera = UIBasicControlCamera::instance())
        PlayerView->object->transform.SetLocalRotation(
            MapManager::PlayerRotationInMap(camera->direction() - ViewZEulerOffset));
    for (const auto& [id, villager] : _questDatas)
        if (villager.QuestState != eNPCQuestState::None) Place(villager);
}

/// Shows the part of the picture with the player in its middle.
void UIMiniMap::Scroll(Vector3 player) {
    const auto& texture = MiniMapImg->GetTexture();
    if (!texture) return;
    const Vector3 moved = MapManager::PlayerPosToMiniMap(player - MapManager::Middle(), _miniMapProportion);
    const Vector2 units =
        Vector2(static_cast<float>(texture->Width()), static_cast<float>(texture->Height())) / pixelsPerUnit;
    const Vector2 part = MiniMapImg->object->Rect()->Size() / units;
    MiniMapImg->SetPart({0.5f - moved.x / units.x - part.x / 2, 0.5f + moved.y / units.y - part.y / 2,  //
                         part.x, part.y});
}

// Villagers

void UIMiniMap::UpdateQuestData(const RequestUIMapDisplayIcon& questData) {
    if (!IsPlayerVillage()) return;
    const auto found = _questDatas.find(questData.BiologyId);
    if (found != _questDatas.end()) {
        found->second.UpdateParameter(questData);
        return Place(found->second);
    }
    Object* mark = DefaultIconObj->object->Clone(QuestGroup);
    mark->SetActive(true);
    Place(_questDatas.try_emplace(questData.BiologyId, mark->Get<UIMapIcon>(), questData).first->second);
}

void UIMiniMap::Place(const MiniMapNpcQuestData& villager) const {
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    if (!player || !villager.QuestRectTransform) return;
    villager.QuestRectTransform->object->transform.SetLocalPosition(
        MapManager::ObjectPosToMiniMap(player->position(), villager.Position, _miniMapProportion));
}

// Buildings

MapIconData* UIMiniMap::FindBuilding(std::uint64_t buildingID) {
    if (!IsPlayerVillage()) return nullptr;
    const auto found = _buildingDatas.find(buildingID);
    return found == _buildingDatas.end() ? nullptr : &found->second;
}

void UIMiniMap::UpdateBuildingData(std::uint64_t buildingID, Vector3 buildPos, bool isShow) {
    if (IsPlayerVillage()) _buildingDatas[buildingID].UpdateData(buildPos, isShow);
}

void UIMiniMap::UpdateBuildingPosition(std::uint64_t buildingID, Vector3 buildPos) {
    if (MapIconData* building = FindBuilding(buildingID)) building->UpdatePosition(buildPos);
}

void UIMiniMap::UpdateBuildingShow(std::uint64_t buildingID, bool isShow) {
    if (MapIconData* building = FindBuilding(buildingID)) building->UpdateShowIcon(isShow);
}

void UIMiniMap::RemoveBuildingData(std::uint64_t buildingID) {
    if (IsPlayerVillage()) _buildingDatas.erase(buildingID);
}

// Its shape

void RoundPicture::Paint(Painter& painter) {
    if (!GetTexture() || !object->Rect()) return;
    const Rect area = object->Rect()->LocalRect();
    std::array<Vector2, 48> rim;
    for (std::size_t i = 0; i < rim.size(); ++i) {
        const float angle =
            static_cast<float>(i) / static_cast<float>(rim.size()) * 2 * std::numbers::pi_v<float>;
        rim[i] = area.Center() + Vector2(std::sin(angle) * area.width, std::cos(angle) * area.height) / 2.0f;
    }
    painter.Polygon(rim, area, GetTexture(), Part(), GetColor());
}
