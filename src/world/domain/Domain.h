#pragma once

#include <functional>
#include <map>
#include <optional>

#include "engine/core/life/Callback.h"
#include "native/TNativeCacheFunction.h"
#include "protocol/records/BuildingRecords.h"
#include "protocol/records/DomainRecords.h"

class Building;
class BuildingFocus;
class DomainBlock;
class GridCursors;
class ModelRenderer;

/// What lies in a slot of the village, for maps. It is known before the land block itself is there.
struct SimpleDomainBlockData {
    std::int32_t BlockPKey = 0;
    std::int32_t Rotation = 0;
    bool IsLock = false;
};

/// A land area: a grid of cells around its middle that holds sixteen land blocks, buildings and plots. The
/// grid's rules live in its twin in the game library, which also says which land blocks there are.
class Domain : public NativeComponent {
public:
    using RegionData = DomainRecords::RegionData;
    using DomainBlockData = DomainRecords::DomainBlockData;

    /// Slots for land blocks.
    static constexpr std::int32_t _DomainBlockCountX = 4, _DomainBlockCountY = 4;

    // Which domain; null for none

    /// Under the player's character.
    static Domain* GetCurDomain();
    /// The player's own farm.
    static Domain* GetMyDomain();
    static Domain* GetDomainByID(std::uint64_t id);
    static Domain* GetDomainByPos(Vector3 position);
    /// By its place among all domains.
    static Domain* GetDomainByIndex(std::int32_t index);
    /// In their order, until the function returns false.
    static void LoopAllDomains(const std::function<bool(Domain&)>& visit);

    /// The domain whose buildings are being edited.
    static Domain* FocusDomain() { return _focusDomain; }
    /// The player's own, or none. Whether there is one now.
    static bool SetFocusDomain(bool focus);

    std::int32_t DomainIndex() const { return _index; }
    std::int32_t Width() const { return _width; }
    std::int32_t Height() const { return _height; }
    float GridSize() const { return _gridSize; }

    // Its land blocks; null where none lies, or none yet

    /// By its slot, 0 to 15.
    DomainBlock* GetDomainBlock(std::int32_t index) const;
    static DomainBlock* GetDomainBlockByPos(Vector3 position);
    /// Under the player's character.
    static DomainBlock* GetCurDomainBlock();
    /// Any of that group, from level 1 on only of that level.
    DomainBlock* GetDomainBlockByGroupId(std::uint32_t groupId, std::int32_t level) const;
    /// Whether the player's character stands on such a one.
    static bool CheckAtDomainBlock(std::uint32_t groupId, std::int32_t level);
    static const SimpleDomainBlockData* GetSimpleDomainBlockByIndex(std::int32_t index);

    /// Runs the action once no land block is on its way: at once, unless `ignoreCounter` has it wait for the
    /// next ones.
    static void SetOnCreateDomainBlockFinish(Callback<void()> action, bool ignoreCounter);

    // What stands on it

    /// Null also for one that is still on its way.
    Building* GetBuildingByID(std::uint64_t id) const;
    void LoopBuilding(const std::function<void(Building&)>& visit) const;
    /// Runs the action with that building: at once, or when the library has it made again. A later action
    /// takes the place of one that still waits.
    static void SetOnBuildingLoadFinish(std::uint64_t id, Callback<void(Building*)> action);
    void ClearBuilding();
    /// Buildings and plots stand below these, marks of cells below the third; all are measured in world
    /// units.
    Object* BuildingRoot() const { return _buildingRoot; }
    Object* PlantRoot() const { return _PlantRoot; }
    Object* GridRoot() const { return _gridRoot; }
    Object* WallRoot() const { return _domainWallRoot; }

    /// The building that the player is moving or placing here.
    BuildingFocus& Focus() const { return *_focus; }
    /// The marks that lie on its cells.
    GridCursors& Cursors() const { return *_cursors; }

    // Cells and places

    GridPosition PosToGrid(Vector3 position);
    /// The cell's corner, or with `getCenterPos` a point one unit further along both axes.
    Vector3 GridToPos(std::int32_t x, std::int32_t y, bool getCenterPos = false);
    /// The cell's middle on the ground.
    Vector3 GetFarmPos(std::int32_t x, std::int32_t y);
    /// The land-block slot at a place, -1 for none.
    std::int32_t GetDomainBlockIndexByPos(Vector3 position);
    /// Sets the place to the middle of the slot's first cell while the player's character stands in the slot.
    void GetMyPlayerNewDomainBlockPos(std::int32_t index, Vector3& newPos);
    /// Whether the cell is free for a building or plot.
    bool CheckBuildingPlace(std::int32_t x, std::int32_t y);
    static std::optional<UpdateBuilding> GetNetData_Building(std::uint64_t id);

    /// Loads the heights of a land block and hands them to the library, unless the slot has been announced
    /// again meanwhile.
    void LoadHeightData(const DomainBlockData& block);
    /// Has the library join neighbouring fences and ways again, once in the next frame.
    void UpdateConnectBuilding();

    // The land blocks of a dungeon: clear, set each, create

    void ClearDungeonDomainBlock() { BeforeCreateDungeon::Do(this); }
    void SettingDomainBlock(std::int32_t blockIndex, std::int32_t pKey, std::int32_t rotation) {
        SettingDungeonDomainBlock::Do(this, blockIndex, pKey, rotation);
    }
    void CreateDungeonDomainBlock() { CreateDungeonDomain::Do(this); }

    /// For making scenes: scales the domain to its grid, and what stands on it back.
    void SyncScale();
    /// For trying a land block: lays the one that the scene names.
    void AddDomainBlock() {
        AddBlock::Do(this, _addDomainBlockIndex, _addDomainBlockID, _addDomainBlockRotation);
    }
    /// For making land blocks: whatever can be hit below the object can be walked to, but for street signs.
    static void SetupPointClick_Terrain(Object& top);

    // Functions of the library: cells and places

    /// Cell of a place, in quarters of a cell.
    struct GetTileGridByPosC
        : TNativeCacheFunction<Domain, GetTileGridByPosC, Vector3, std::int32_t, std::int32_t> {};
    struct GetPosByTileGridC
        : TNativeCacheFunction<Domain, GetPosByTileGridC, Vector3, std::int32_t, std::int32_t> {};
    struct Pos_W2L : TNativeCacheFunction<Domain, Pos_W2L, Vector3> {};
    struct Pos_L2W : TNativeCacheFunction<Domain, Pos_L2W, Vector3> {};
    /// Cell, -1: gives the land-block slot.
    struct GetDomainBlockIndexByGridC
        : TNativeCacheFunction<Domain, GetDomainBlockIndexByGridC, std::int32_t, std::int32_t, std::int32_t> {
    };
    /// Land-block group, cell in it, 1, 1: gives the domain's cell.
    struct LocalToGlobalTransformC : TNativeCacheFunction<Domain, LocalToGlobalTransformC, std::int32_t,
                                                          GridTransform, std::int32_t, std::int32_t> {};
    /// 0, cells: gives the height at which a building stands there.
    struct GetBuildingPlaceHeight : TNativeCacheFunction<Domain, GetBuildingPlaceHeight, float, RegionData> {
    };
    /// Cell, 0: gives 1 where the land block forbids building.
    struct CheckDomainBlockCollisionC
        : TNativeCacheFunction<Domain, CheckDomainBlockCollisionC, std::int32_t, std::int32_t, std::int32_t> {
    };

    // Land blocks

    /// Gives a byte for each slot: not 0 when it is unlocked.
    struct GetLicenceC : TNativeCacheFunction<Domain, GetLicenceC, NArray> {};
    struct BeforeCreateDungeon : TNativeCacheFunction<Domain, BeforeCreateDungeon> {};
    /// Slot, block key, rotation.
    struct SettingDungeonDomainBlock
        : TNativeCacheFunction<Domain, SettingDungeonDomainBlock, std::int32_t, std::int32_t, std::int32_t> {
    };
    struct CreateDungeonDomain : TNativeCacheFunction<Domain, CreateDungeonDomain> {};
    struct ShowHeightData : TNativeCacheFunction<Domain, ShowHeightData> {};

    // Reached by the library

    /// Its place in the world and its turn in degrees.
    void GetWorldTransform(Vector3& place, Vector3& turn);
    /// Lays a land block, unless it lies there already. All are announced together, then
    /// `ClearUnusedDomainBlockCS` takes those away that weren't.
    void CreateDomainBlock(const DomainBlockData& data, bool isUnlocked, bool canBeUnlocked);
    void ClearUnusedDomainBlockCS();
    void ClearDomainBlock();
    /// Land blocks that are still on their way come too late.
    void ResetCreateDomainBlockSN() { ++_domainBlockClearCounter; }
    /// Makes a building that isn't there yet. Its twin says where it stands.
    void CreateBuilding(UpdateBuilding data);
    void RemoveBuilding(std::uint64_t id);

    std::int32_t _index = 0;
    std::int32_t _width = 2, _height = 2;  // cells
    float _gridSize = 2;                   // world units a cell
    /// The farm's id, 0 until the library has set it.
    std::uint64_t _DomainID = 0;
    /// Its land blocks have been announced, or it does without.
    bool _domainLoaded = false;
    /// The farm's land blocks lie on it. A dungeon's domain is given its own.
    bool _UseDefaultBlock = true;

protected:
    void Bind(Binder& bind) override;
    void Created() override;
    void Start() override;
    void Update() override;
    void Destroyed() override;

private:
    /// Index, 0: gives the farm's id.
    struct GetDomainID_C : TNativeCacheFunction<Domain, GetDomainID_C, std::int32_t, std::uint64_t> {};
    struct IsOnDomainArea : TNativeCacheFunction<Domain, IsOnDomainArea, Vector3, std::int32_t> {};
    struct GetGridByPosC : TNativeCacheFunction<Domain, GetGridByPosC, Vector3, std::int32_t, std::int32_t> {
    };
    struct GetPosByGridC : TNativeCacheFunction<Domain, GetPosByGridC, Vector3, std::int32_t, std::int32_t> {
    };
    struct GetDomainBlockIndexByPosC
        : TNativeCacheFunction<Domain, GetDomainBlockIndexByPosC, Vector3, std::int32_t> {};
    struct CheckBuildingPlaceByPoint
        : TNativeCacheFunction<Domain, CheckBuildingPlaceByPoint, std::int32_t, std::int32_t, std::int32_t> {
    };
    /// Slot, block key, rotation.
    struct AddBlock : TNativeCacheFunction<Domain, AddBlock, std::int32_t, std::int32_t, std::int32_t> {};
    struct UpdateBuildingGlobalPositionByGroupC
        : TNativeCacheFunction<Domain, UpdateBuildingGlobalPositionByGroupC, std::int32_t> {};
    struct UpdateConnectBuildingC : TNativeCacheFunction<Domain, UpdateConnectBuildingC> {};

    /// A child that is measured in world units.
    Object* AddRoot(std::string name);
    void SetDomainBlock(DomainBlock& made, const DomainBlockData& block);
    void RemoveDomainBlock(std::int32_t index);
    Vector3 PlaceOf(const DomainBlockData& block) const;

    static inline Ref<Domain> _focusDomain;

    Ref<Object> _buildingRoot, _domainBlockRoot, _gridRoot, _PlantRoot, _domainWallRoot;
    Ref<ModelRenderer> _gridBase;  // set by the scene, to see the area while making it

    std::map<std::int32_t, Ref<DomainBlock>> _domainBlocks;  // by slot
    std::vector<std::int32_t> _newDomainBlockPool;           // slots announced since the last clean-up
    std::int32_t _domainBlockClearCounter = 0;
    /// The number of each slot's newest announcement: what an older one brings is dropped.
    std::map<std::int32_t, std::int32_t> _newest;
    std::int32_t _announcements = 0;

    /// Buildings on their way, with the number of the newest announcement: the rest comes too late.
    std::map<std::uint64_t, std::int32_t> _loadingBuildings;
    Ref<BuildingFocus> _focus;
    Ref<GridCursors> _cursors;

    bool _updateConnectBuilding = false;
    std::int32_t _addDomainBlockIndex = 0, _addDomainBlockID = 0, _addDomainBlockRotation = 0;
};
