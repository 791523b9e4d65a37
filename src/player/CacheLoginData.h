#pragma once

#include <cstdint>
#include <string>

#include "engine/math/Vector.h"
#include "protocol/enums/BigMapUnitType.h"

struct SceneList;

/// What is known of the village or dungeon that the player enters, or is in. The answers that let them in
/// fill it, then the village's state builds the scene from it. Nothing but the next entry changes it.
class CacheLoginData {
public:
    static void SettingDataBeforeEnterScene(std::string enterScene, eBigMapUnitType unitType,
                                            std::int32_t unitPkey, Vector3 playerPos, float playerDir,
                                            float cameraZoom, float cameraDir);
    /// As the scene's row has it.
    static void SettingDataBeforeEnterScene(const SceneList& scene, eBigMapUnitType unitType,
                                            std::int32_t unitPkey, Vector3 playerPos);

    static inline std::string sceneModelName;  // the scene's address
    static inline Vector3 playerPos{0};
    static inline float playerDir = 0;
    static inline float cameraZoom = 0;
    static inline float cameraDir = 0;  // about the vertical axis, in degrees
    static inline eBigMapUnitType UnitType = eBigMapUnitType::None;
    static inline std::int32_t UnitPKey = 0;  // a `PlayerFarmList` or `DungeonList` key

    // Whose village it is and where it lies on the big map; 0 outside of villages

    static inline std::uint32_t VillageOwnerId = 0;
    static inline std::uint32_t BigMapId = 0;
    static inline std::uint32_t BigMapGrid = 0;
    static bool IsSelfVillage();
    static bool IsOtherVillage();
    /// Leads the game into the player's own one.
    static void EnterOwnVillage();

    /// Key of the place's `SceneList` row, 0 when there is none.
    static std::int32_t GetNowSceneId();

    // The id of the village or of the dungeon. The game library reads it too. There is one or the other:
    // setting one takes the other away.

    static std::int32_t village_id();
    static void set_village_id(std::int32_t value);
    static bool has_village_id();
    /// False takes the id away; true does nothing.
    static void set_has_village_id(bool value);
    static std::int32_t dungeon_id();
    static void set_dungeon_id(std::int32_t value);
    static bool has_dungeon_id();
    static void set_has_dungeon_id(bool value);
    /// Neither: a new connection begins.
    static void DelNCacheData();
};
