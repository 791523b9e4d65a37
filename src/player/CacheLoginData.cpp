/*
 * Keeps what is needed to enter a village or dungeon, in two places: static fields describe the
 * scene, while the place's id lies in `NCacheData` under one of two keys. Both setters of an id
 * clear the two keys first, so that they never stand side by side. The unit's type decides in
 * which table its key is looked up for the scene.
 */
#include "player/CacheLoginData.h"

#include "data/GameDataManager.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/MapRows.h"
#include "data/rows/SystemRows.h"
#include "native/NCacheData.h"
#include "native/Read.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "session/StateManager.h"

namespace {

constexpr const char* villageKey = "village_id";
constexpr const char* dungeonKey = "dungeon_id";

template <class Row>
std::int32_t SceneOf(std::int32_t pkey) {
    // A key without a row gives 0, the same as a unit type that has no scene.
    const auto row = GameDataManager::GetData<Row>(pkey, Key::Row);
    return row ? row->SceneId : 0;
}

}  // namespace

void CacheLoginData::SettingDataBeforeEnterScene(std::string enterScene, eBigMapUnitType unitType,
                                                 std::int32_t unitPkey, Vector3 _playerPos, float _playerDir,
                                                 float _cameraZoom, float _cameraDir) {
    sceneModelName = std::move(enterScene);
    UnitType = unitType;
    UnitPKey = unitPkey;
    playerPos = _playerPos;
    playerDir = _playerDir;
    cameraZoom = _cameraZoom;
    cameraDir = _cameraDir;
}

void CacheLoginData::SettingDataBeforeEnterScene(const SceneList& scene, eBigMapUnitType unitType,
                                                 std::int32_t unitPkey, Vector3 _playerPos) {
    auto camera = ListOf<std::int32_t>(scene.Camera);
    // A row with fewer than three numbers is dropped whole, so the reads below stay in range. The
    // numbers are the player's direction, the zoom in hundredths and the camera's direction: {90,
    // 150, 45} gives 90, 1.5 and 45.
    if (camera.size() < 3) camera = {0, 0, 0};
    SettingDataBeforeEnterScene(scene.Scenepath._String(), unitType, unitPkey, _playerPos,
                                static_cast<float>(camera[0]), static_cast<float>(camera[1]) / 100,
                                static_cast<float>(camera[2]));
}

bool CacheLoginData::IsSelfVillage() {
    // An owner of 0 makes this and `IsOtherVillage` both false, so one is not the opposite of the
    // other.
    return VillageOwnerId != 0 && VillageOwnerId == OwnId();
}
bool CacheLoginData::IsOtherVillage() {
    return VillageOwnerId != 0 && VillageOwnerId != OwnId();
}
void CacheLoginData::EnterOwnVillage() {
    // The id is stored before the state changes, so that it is in place when the new state starts.
    set_village_id(static_cast<std::int32_t>(PlayerData::Of<PlayerProfile>().village.VillageId));
    StateManager::ChangeState<StateBasicControl>();
}

std::int32_t CacheLoginData::GetNowSceneId() {
    switch (UnitType) {
        case eBigMapUnitType::Dungeon:
            return SceneOf<DungeonList>(UnitPKey);
        case eBigMapUnitType::Village:
            return SceneOf<PlayerFarmList>(UnitPKey);
        default:
            return 0;
    }
}

std::int32_t CacheLoginData::village_id() {
    return NCacheData::GetInt(villageKey);
}
void CacheLoginData::set_village_id(std::int32_t value) {
    // Takes away the dungeon's id too, which would otherwise remain beside the village's.
    DelNCacheData();
    NCacheData::SetInt(villageKey, value);
}
bool CacheLoginData::has_village_id() {
    return NCacheData::HasKey(villageKey);
}
void CacheLoginData::set_has_village_id(bool value) {
    if (!value) NCacheData::DeleteKey(villageKey);
}

std::int32_t CacheLoginData::dungeon_id() {
    return NCacheData::GetInt(dungeonKey);
}
void CacheLoginData::set_dungeon_id(std::int32_t value) {
    DelNCacheData();
    NCacheData::SetInt(dungeonKey, value);
}
bool CacheLoginData::has_dungeon_id() {
    return NCacheData::HasKey(dungeonKey);
}
void CacheLoginData::set_has_dungeon_id(bool value) {
    if (!value) NCacheData::DeleteKey(dungeonKey);
}

void CacheLoginData::DelNCacheData() {
    // Just the stored ids go; the static fields keep their values.
    NCacheData::DeleteKey(villageKey);
    NCacheData::DeleteKey(dungeonKey);
}
