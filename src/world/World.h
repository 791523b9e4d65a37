#pragma once

#include "engine/core/time/Timers.h"
#include "native/NativeSingleton.h"
#include "native/TNativeCacheFunction.h"
#include "protocol/records/BuildingRecords.h"

class SoundSource;
class TerrainCollider;

/// The loaded village or dungeon. Its twin in the game library knows the ground and keeps the player's
/// buildings, plots and animals with all their rules.
///
/// What the library answers to a `Q_` function comes later, as a call by name. A feature takes its answers in
/// its own file: `table.Function("PassFarm_A_HarvestCS", &OnHarvested)`.
class World : public NativeSingleton<World> {
public:
    using GetBuildingLockInfoData = BuildingRecords::GetBuildingLockInfoData;
    using AvatarData = BuildingRecords::AvatarData;
    using BuildingTransform = BuildingRecords::BuildingTransform;

    static World* Instance() { return _instance(); }

    // The ground. Without a world heights and counts are 0, and every check fails.

    static float GetHeightByPosition(Vector3 position);
    float getHeightByPos(Vector3 position) { return GetHeightByPos::Ask(this, position).y; }
    /// Whether one can walk straight there. The end gets the ground's height; 0 when one can't.
    static bool CheckLineMove(Vector3 start, Vector3& end);
    bool checkLineMove(Vector3 start, Vector3 end, float& height);
    /// The scene's heights have arrived, and those of its land blocks.
    static bool IsLoadHeightData();
    static bool IsLoadHeightDataOnly();
    /// The scene's heights won't come: it has no such file, or not even a world.
    static bool IsHeightDataMissing() { return !Instance() || Instance()->_isHeightDataMissing; }
    /// Land blocks whose heights are on their way.
    std::int32_t LoadDomainHeightDataCounter() const { return _loadDomainHeightDataCounter; }
    void SetLoadDomainHeightDataCounter(std::int32_t count);
    /// What the main camera's middle points at; the zero point when that is nothing.
    static bool RaycastScreenCenter(Vector3& position);

    /// Shows for two seconds where the player goes.
    static void UpdatePointer(Vector3 position);
    /// Makes a column that reaches up to the place, for looking at heights. `size` is half a cell.
    static void CreateHeightCube(Vector3 position, float size, Callback<void(Object*)> done);

    // Buildings and land blocks

    /// 0 where none stands.
    std::uint64_t GetBuildingIDByPos(Vector3 position);
    static std::int32_t GetDomainBlockCanCanBuyCount();
    static std::int32_t GetDomainBlockCanLevelUpCount();
    /// Whether the player has that look.
    static bool CheckBuildingAvatar(std::int32_t pkey);
    void PlayClickBuildingAudio();
    /// What shakes a building when it is tapped; null until it is there.
    Object* GetBuildingShake() const { return _buildingShake; }

    // Functions of the library: the ground

    struct UpdatePlayerPos : TNativeCacheFunction<World, UpdatePlayerPos, Vector3> {};
    /// The player's entity id and place.
    struct UpdateMusicFlower : TNativeCacheFunction<World, UpdateMusicFlower, std::uint64_t, Vector3> {};
    /// Gives the place back with the ground's height.
    struct GetHeightByPos : TNativeCacheFunction<World, GetHeightByPos, Vector3> {};
    /// From, to, 0: gives 1 and the height at the end when one can walk there.
    struct CheckLineMoveN : TNativeCacheFunction<World, CheckLineMoveN, Vector3, Vector3, std::int32_t> {};
    struct ShowHeightData : TNativeCacheFunction<World, ShowHeightData, Vector3> {};

    // Buildings: questions

    /// The next `UpdateBuilding` after the given one; null begins and ends the walk.
    struct LoopBuildingNetData : TNativeCacheFunction<World, LoopBuildingNetData, NPtr> {};
    /// Building id: gives its `UpdateBuilding` or null.
    struct GetNetData_Building : TNativeCacheFunction<World, GetNetData_Building, std::uint64_t, NPtr> {};
    /// Place, 0: gives the building id.
    struct GetBuildingIDByPosCS : TNativeCacheFunction<World, GetBuildingIDByPosCS, Vector3, std::uint64_t> {
    };
    // Building key, 0: give a number of buildings.
    struct GetBuildingCountByPkey
        : TNativeCacheFunction<World, GetBuildingCountByPkey, std::int32_t, std::int32_t> {};
    struct GetBuildingStorageCountByPkey
        : TNativeCacheFunction<World, GetBuildingStorageCountByPkey, std::int32_t, std::int32_t> {};
    /// Building key: gives the numbers placed and stored.
    struct GetMyBuildingCount
        : TNativeCacheFunction<World, GetMyBuildingCount, std::int32_t, std::int32_t, std::int32_t> {};
    struct GetBuildingLockInfo : TNativeCacheFunction<World, GetBuildingLockInfo, GetBuildingLockInfoData> {};
    struct GetDomainBlockCanCanBuyCountC
        : TNativeCacheFunction<World, GetDomainBlockCanCanBuyCountC, std::int32_t> {};
    struct GetDomainBlockCanLevelUpCountC
        : TNativeCacheFunction<World, GetDomainBlockCanLevelUpCountC, std::int32_t> {};
    /// Building key: gives an array of `AvatarData`.
    struct GetBuildingAvatarsByPkeyC
        : TNativeCacheFunction<World, GetBuildingAvatarsByPkeyC, std::int32_t, NArray> {};
    /// Key of a look, 0: gives 1 when the player has it.
    struct CheckBuildingAvatarC
        : TNativeCacheFunction<World, CheckBuildingAvatarC, std::int32_t, std::int32_t> {};

    // Buildings: requests

    /// Index of the domain, building key, place.
    struct Q_Building
        : TNativeCacheFunction<World, Q_Building, std::int32_t, std::int32_t, BuildingTransform> {};
    /// Building key, place.
    struct TakeOutBuilding : TNativeCacheFunction<World, TakeOutBuilding, std::int32_t, BuildingTransform> {};
    struct Q_SpeedUp_Building : TNativeCacheFunction<World, Q_SpeedUp_Building, std::uint64_t> {};
    struct Q_LevelUp : TNativeCacheFunction<World, Q_LevelUp, std::uint64_t> {};
    /// Building key.
    struct Q_Combine : TNativeCacheFunction<World, Q_Combine, std::int32_t> {};
    struct Q_AvatarStorage : TNativeCacheFunction<World, Q_AvatarStorage> {};
    /// Building id, key of the look or 0 for its own.
    struct Q_SetAvatar : TNativeCacheFunction<World, Q_SetAvatar, std::uint64_t, std::int32_t> {};
    struct UnlockDomainBlock_DebugC : TNativeCacheFunction<World, UnlockDomainBlock_DebugC> {};

    // Called by plain name, with the building's id
    void Q_Finish(std::uint64_t building) { DoNativeFunction("Q_Finish", building); }
    void Q_Storage(std::uint64_t building) { DoNativeFunction("Q_Storage", building); }
    void Q_Remove(std::uint64_t building) { DoNativeFunction("Q_Remove", building); }
    void Q_Move(std::uint64_t building, std::int32_t x, std::int32_t y, std::int32_t rotation) {
        DoNativeFunction("Q_Move", building, x, y, rotation);
    }

    // Farm: the first number is a plot's id, the second an item or product key

    /// Domain id, cell.
    struct Q_Format : TNativeCacheFunction<World, Q_Format, std::uint64_t, std::int32_t, std::int32_t> {};
    struct Q_Planting : TNativeCacheFunction<World, Q_Planting, std::uint64_t, std::uint32_t> {};
    struct Q_Harvest : TNativeCacheFunction<World, Q_Harvest, std::uint64_t> {};
    struct Q_Watering : TNativeCacheFunction<World, Q_Watering, std::uint64_t, std::uint32_t> {};
    struct Q_RemoveFormated : TNativeCacheFunction<World, Q_RemoveFormated, std::uint64_t> {};
    struct Q_GuestHarvest : TNativeCacheFunction<World, Q_GuestHarvest, std::uint64_t> {};
    struct Q_GuestWatering : TNativeCacheFunction<World, Q_GuestWatering, std::uint64_t, std::uint32_t> {};
    struct Q_SpeedUp_Farm : TNativeCacheFunction<World, Q_SpeedUp_Farm, std::uint64_t> {};
    struct Q_RemoveIdleExpire : TNativeCacheFunction<World, Q_RemoveIdleExpire, std::uint64_t> {};

    // Animals

    struct CreateAnimalsByNetDataC : TNativeCacheFunction<World, CreateAnimalsByNetDataC> {};
    /// Domain id, `AnimalList` key, house id.
    struct Q_PutAnimalToHouse
        : TNativeCacheFunction<World, Q_PutAnimalToHouse, std::uint64_t, std::int32_t, std::uint64_t> {};
    /// House id.
    struct Q_AddAnimalSlotToHouse : TNativeCacheFunction<World, Q_AddAnimalSlotToHouse, std::uint64_t> {};
    /// Domain id, id of the house or building.
    struct Q_GatherProduct : TNativeCacheFunction<World, Q_GatherProduct, std::uint64_t, std::uint64_t> {};
    /// Domain id, animal id.
    struct Q_SpeedUpProduce : TNativeCacheFunction<World, Q_SpeedUpProduce, std::uint64_t, std::int32_t> {};
    /// House id, item key of the card, number of cards.
    struct Q_SpeedingCard
        : TNativeCacheFunction<World, Q_SpeedingCard, std::uint64_t, std::int32_t, std::uint16_t> {};

    // Reached by the library

    /// Gives the place the height of the highest surface there that isn't a roof over it; zeros where there
    /// is no ground.
    void PickWorld(Vector3& place, bool& hasGround);
    /// Makes a column there, among the scene's others.
    void ShowHeightCube(Vector3 place);

    // Set by the scene: the size of a cell, the height of a step
    float _gridSize = 1, _blockHeight = 0.5f;
    // The scene at its start: its name; the terrain's cells, size and place
    std::string _fileName;
    std::int32_t _row = 4, _col = 4;
    Vector3 _terrainSize{0}, _terrainPos{0}, _worldStartPos{0};

    bool _loadHeightData = false, _loadDomainHeightData = false;
    std::int32_t _loadDomainHeightDataCounter = 0;

protected:
    void Bind(Binder& bind) override;
    void Start() override;
    void Update() override;

private:
    void SyncTerrain();
    void LoadHeightData();
    void LoadObjects();

    // Set by the scene
    Ref<TerrainCollider> _mainTerrain;
    Ref<Object> _worldStartPoint, _heightCubeRoot;

    bool _isHeightDataMissing = false;

    static constexpr std::int32_t PointerAddress = 89000006;
    Ref<Object> PointerShow, _buildingShake;
    Ref<SoundSource> _soundPlayer_BuildingShake;
    DelayedCall _closePointer;
};
