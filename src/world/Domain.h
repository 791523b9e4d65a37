#pragma once

#include <optional>

#include "native/TNativeCacheFunction.h"
#include "world/BuildingRecords.h"
#include "world/DomainRecords.h"

/// A land area: a grid of cells that holds sixteen land blocks, buildings and plots. The grid's rules live in
/// its twin in the game library.
class Domain : public NativeComponent {
public:
    using RegionData = DomainRecords::RegionData;
    using DomainBlockData = DomainRecords::DomainBlockData;

    /// Cells of a land block, along both axes.
    static constexpr std::int32_t _BlockSize = 20;

    // Which domain; null for none

    static Domain* GetDomainByID(std::uint64_t id);
    static Domain* GetDomainByPos(Vector3 position);

    // Cells and places

    GridPosition PosToGrid(Vector3 position);
    /// The cell's corner, or with `getCenterPos` a point one unit further along both axes.
    Vector3 GridToPos(std::int32_t x, std::int32_t y, bool getCenterPos = false);
    /// The cell's middle on the ground.
    Vector3 GetFarmPos(std::int32_t x, std::int32_t y);
    /// The land-block slot at a place, -1 for none.
    std::int32_t GetDomainBlockIndexByPos(Vector3 position);
    /// Whether the cell is free for a building or plot.
    bool CheckBuildingPlace(std::int32_t x, std::int32_t y);
    static std::optional<UpdateBuilding> GetNetData_Building(std::uint64_t id);

    /// Loads the heights of a land block and hands them to the library.
    void LoadHeightData(const DomainBlockData& block);
    /// Has the library join neighbouring fences and ways again, once in the next frame.
    void UpdateConnectBuilding() { _updateConnectBuilding = true; }

    // The land blocks of a dungeon: clear, set each, create

    void ClearDungeonDomainBlock() { BeforeCreateDungeon::Do(this); }
    void SettingDomainBlock(std::int32_t blockIndex, std::int32_t pKey, std::int32_t rotation) {
        SettingDungeonDomainBlock::Do(this, blockIndex, pKey, rotation);
    }
    void CreateDungeonDomainBlock() { CreateDungeonDomain::Do(this); }

    /// For trying a land block: lays the one that the scene names.
    void AddDomainBlock() {
        AddBlock::Do(this, _addDomainBlockIndex, _addDomainBlockID, _addDomainBlockRotation);
    }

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

    /// Writes the domain's place in the world and its turn in degrees.
    void GetWorldTransform(void* block);
    std::int32_t _index = 0;
    std::int32_t _width = 2, _height = 2;  // cells
    float _gridSize = 2;                   // world units a cell
    /// The farm's id, 0 until the library has set it.
    std::uint64_t _DomainID = 0;

protected:
    void Bind(Binder& bind) override;
    void Created() override;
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

    bool _updateConnectBuilding = false;
    std::int32_t _addDomainBlockIndex = 0, _addDomainBlockID = 0, _addDomainBlockRotation = 0;
};
