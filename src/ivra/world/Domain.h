#pragma once

#include <array>
#include <bitset>
#include <optional>
#include <span>
#include <vector>

#include "ivra/core/Twin.h"
#include "ivra/world/Buildings.h"
#include "ivra/world/Land.h"
#include "ivra/world/ground/Ground.h"
#include "protocol/records/DomainRecords.h"

/// A land area: a grid of cells around its middle. It lies flat, turned by its yaw only, and isn't moved once
/// its scene has started.
class Domain : public Twin {
public:
    using RegionData = DomainRecords::RegionData;
    using DomainBlockData = DomainRecords::DomainBlockData;
    static constexpr std::int32_t blockSize = 20;   // cells
    static constexpr std::int32_t tilesOfCell = 4;  // along both axes

    Domain() { all.push_back(this); }
    ~Domain() override { std::erase(all, this); }
    void Start() override;

    /// The farm's land, or what a dungeon has laid.
    std::vector<land::Block> blocks;
    /// Takes the farm's land as it is now. Nothing for a dungeon's.
    void LayFarm();
    /// Whether the client has to be told of other land since the last call.
    bool TakeChanged();
    /// 0 for a dungeon's.
    std::uint64_t Farm() const;

    /// Those that live: the ground's height is asked for every step of everybody.
    static inline std::vector<const Domain*> all;

    /// None off the area and where the land block's heights haven't come yet.
    std::optional<float> HeightAt(Vector3 place) const;
    /// What stands on the land block that has its corner in that slot.
    std::span<const ground::Thing> ThingsAt(std::size_t slot) const {
        return _slotHeights[slot] ? std::span(_things[slot]) : std::span<const ground::Thing>();
    }
    /// And what of it makes room for buildings and plots.
    std::span<const ground::Thing> LooseAt(std::size_t slot) const {
        return _slotHeights[slot] ? std::span(_loose[slot]) : std::span<const ground::Thing>();
    }

    // Cells and places

    Vector3 ToLocal(Vector3 place) const;
    Vector3 ToWorld(Vector3 place) const;
    /// The cell under a place; cells are cut in `parts` along both axes.
    GridPosition CellAt(Vector3 place, std::int32_t parts = 1) const;
    /// Its corner, at height 0.
    Vector3 CornerOf(GridPosition cell, std::int32_t parts = 1) const;
    bool Has(GridPosition cell) const;
    /// -1 off the area.
    std::int32_t SlotOf(GridPosition cell) const;
    /// The slot in which the land block there has its corner; the cell's own slot without one.
    std::int32_t BlockAt(GridPosition cell) const;
    /// Whether a road, somebody or something is there that stays, whatever land is laid.
    bool BelongsToVillage(GridPosition cell) const;
    /// Whether there is land on which nothing stands: no house, tree or water, nor a plot.
    bool CanBuildOn(GridPosition cell) const;
    /// The same, with the player's buildings in the way.
    bool IsFree(GridPosition cell) const { return CanBuildOn(cell) && !buildings::At(*this, cell); }

    // What the client asks

    void GetDomainID_C(std::int32_t& index, std::uint64_t& id);
    void IsOnDomainArea(Vector3& place, std::int32_t& inside) { inside = Has(CellAt(place)); }
    void GetGridByPosC(Vector3& place, std::int32_t& x, std::int32_t& y);
    void GetPosByGridC(Vector3& place, std::int32_t& x, std::int32_t& y) { place = CornerOf({x, y}); }
    void GetTileGridByPosC(Vector3& place, std::int32_t& x, std::int32_t& y);
    void GetPosByTileGridC(Vector3& place, std::int32_t& x, std::int32_t& y);
    void Pos_W2L(Vector3& place) { place = ToLocal(place); }
    void Pos_L2W(Vector3& place) { place = ToWorld(place); }
    void GetBuildingPlaceHeight(float& height, RegionData& cells);
    void GetDomainBlockIndexByPosC(Vector3& place, std::int32_t& slot) { slot = BlockAt(CellAt(place)); }
    void GetDomainBlockIndexByGridC(std::int32_t& x, std::int32_t& y, std::int32_t& slot) {
        slot = SlotOf({x, y});
    }
    void CheckBuildingPlaceByPoint(std::int32_t& x, std::int32_t& y, std::int32_t& free) {
        free = IsFree({x, y});
    }
    void CheckDomainBlockCollisionC(std::int32_t& x, std::int32_t& y, std::int32_t& blocked) {
        blocked = !CanBuildOn({x, y});
    }
    void LocalToGlobalTransformC(std::int32_t& group, GridTransform& place, std::int32_t& width,
                                 std::int32_t& height) {
        land::ToGlobal(blocks, group, place, width, height);
    }
    /// A byte for each slot, not 0 when it is open.
    void GetLicenceC(NArray& slots);
    void LoadHeightData(NArray& file, DomainBlockData& block, float& height);
    /// In place of the land blocks that are in its way.
    void AddBlock(std::int32_t& slot, std::int32_t& pkey, std::int32_t& rotation);
    void BeforeCreateDungeon() { blocks.clear(); }
    void SettingDungeonDomainBlock(std::int32_t& slot, std::int32_t& pkey, std::int32_t& rotation) {
        blocks.push_back({slot, pkey, rotation});
    }
    void CreateDungeonDomain() { _hasChanged = true; }
    void UpdateBuildingGlobalPositionByGroupC(std::int32_t& group) { buildings::PlaceAgain(*this, group); }
    void UpdateConnectBuildingC() { buildings::Join(); }

private:
    struct Grid {
        Vector3 middle{0, 0, 0};
        float yaw = 0;  // radians
        std::int32_t width = 0, height = 0;
        float cell = 1;  // world units
    };
    const Grid& TheGrid() const;
    bool IsOn(GridPosition cell, std::span<const ground::Thing> things) const;

    bool _isFarm = true, _hasChanged = false;
    std::bitset<16> _land;              // slots that its land blocks cover
    std::bitset<16> _bare;              // those among them on which nothing is built
    mutable std::optional<Grid> _grid;  // read from the client when it is needed first
    std::array<std::optional<float>, 16> _slotHeights;
    std::array<std::vector<ground::Thing>, 16> _things, _loose;
    std::array<std::vector<ground::Deck>, 16> _decks;
};
