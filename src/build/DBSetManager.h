#pragma once

#include <optional>
#include <vector>

#include "data/rows/BuildingsRows.h"
#include "native/NativeSingleton.h"
#include "native/TNativeCacheFunction.h"
#include "protocol/records/BlockSetRecords.h"

/// The player's set of land blocks: which lie in the village, which are owned, and what can be made of them.
/// The game library keeps the set and a working copy that the editor changes until it is submitted.
///
/// Land blocks are named by their row id in a `BlockData`, by their full key everywhere else.
class DBSetManager : public NativeSingleton<DBSetManager> {
public:
    using BlockData = BlockSetRecords::BlockData;
    using RemoveBuildingData = BlockSetRecords::RemoveBuildingData;
    using CheckCanPlaceData = BlockSetRecords::CheckCanPlaceData;
    using DoForgeData = BlockSetRecords::DoForgeData;
    using DoQueryForgeData = BlockSetRecords::DoQueryForgeData;
    using SeedData = BlockSetRecords::SeedData;
    using sUpdateDomainThemeBuilding = BlockSetRecords::sUpdateDomainThemeBuilding;

    struct GetRentDataResult {
        std::uint64_t RemainTime = 0;  // milliseconds; 0 when the rent has run out
        bool Rent = false;
    };
    /// Whether the player has rented that land block, and for how much longer.
    static GetRentDataResult GetRentData(std::int32_t pkey);
    /// The building to which the player was last sent stands on rented land.
    static inline bool CloseUIByRentDB = false;

    /// Row ids of rented land blocks.
    struct GetUsingRentResult {
        std::vector<std::int32_t> Scene;  // their group lies in the village, also when the rent has run out
        std::vector<std::int32_t> Total;  // the rent still runs
    };
    static GetUsingRentResult GetUsingRent();

    /// The first of that group and level.
    static std::optional<DomainBlockList> GetData(std::int32_t group, std::int32_t level);

    /// What stands between the player and that land, or its next level. Land is bought with pieces of it; a
    /// higher level costs something else besides.
    struct CheckDomainBlockResult {
        bool own = false, buyOrUpgrade = false;
        std::int32_t shardPkey = 0, nextShardCount = 0, myShardCount = 0;
        std::int32_t itemPkey = 0, nextItemCount = 0, myItemCount = 0;
        std::int32_t nextLevel = 0;

        bool HasShards() const { return myShardCount >= nextShardCount; }
        /// How full a bar of the pieces is, from 0 to 1.
        float ShardShare() const;
        bool operator==(const CheckDomainBlockResult&) const = default;
    };
    static CheckDomainBlockResult CheckDomainBlockStatus(std::int32_t pkey);
    static CheckDomainBlockResult CheckDomainBlockStatus(const DomainBlockList& row);

    /// A line of a list of land blocks: what is rented comes first, then what can be had or improved.
    struct DomainBlockSortData {
        DomainBlockList Value;
        std::int32_t Priority = 0;
        std::uint64_t RentRemainTime = 0;  // milliseconds; 0: not rented

        void Setup(const DomainBlockList& row);
        void SetupRent(const DomainBlockList& row, std::uint64_t remainTime);
    };
    static void DomainBlockSortList(std::vector<DomainBlockSortData>& list);

    // Questions to the library, for any code

    static bool Owns(const DomainBlockList& row) { return CheckOwnPkeyC::Ask(_instance(), row.Pkey) != 0; }
    static bool OwnsGroup(std::int32_t group) { return CheckOwnGroupC::Ask(_instance(), group) != 0; }
    static bool IsInUse(std::int32_t group) { return CheckBlockGroupInUseC::Ask(_instance(), group) != 0; }
    static std::int32_t SpaceOf(std::int32_t pkey) { return GetDomainBlockSpace::Ask(_instance(), pkey); }

    // The working copy

    struct ResetDataC : TNativeCacheFunction<DBSetManager, ResetDataC> {};
    /// Slot: gives what lies there.
    struct GetBlockDataC : TNativeCacheFunction<DBSetManager, GetBlockDataC, BlockData> {};
    /// Slot, block, rotation: gives a `licence` other than 0 when it may lie there.
    struct CheckAddBlockC : TNativeCacheFunction<DBSetManager, CheckAddBlockC, BlockData> {};
    struct AddBlockC : TNativeCacheFunction<DBSetManager, AddBlockC, BlockData> {};
    struct SetDataOKC : TNativeCacheFunction<DBSetManager, SetDataOKC> {};
    struct SetDataCancelC : TNativeCacheFunction<DBSetManager, SetDataCancelC> {};
    struct UpdateRemoveBuildingIDsC : TNativeCacheFunction<DBSetManager, UpdateRemoveBuildingIDsC> {};
    /// The next `RemoveBuildingData` after the given one; null begins and ends the walk.
    struct LoopRemoveBuildingIDsC : TNativeCacheFunction<DBSetManager, LoopRemoveBuildingIDsC, NPtr> {};
    /// Gives above 0 when a building that would go is producing.
    struct CheckBuildingProducingC
        : TNativeCacheFunction<DBSetManager, CheckBuildingProducingC, std::int32_t> {};
    /// Gives 1 when there are changes to submit.
    struct CheckSubmitC : TNativeCacheFunction<DBSetManager, CheckSubmitC, std::int32_t> {};
    /// Gives 1 when the copy differs from the set.
    struct CheckModifyC : TNativeCacheFunction<DBSetManager, CheckModifyC, std::int32_t> {};
    struct SubmitC : TNativeCacheFunction<DBSetManager, SubmitC> {};

    // Questions about a group or block: key, 0: give the answer

    struct CheckOwnGroupC : TNativeCacheFunction<DBSetManager, CheckOwnGroupC, std::int32_t, std::int32_t> {};
    struct CheckOwnPkeyC : TNativeCacheFunction<DBSetManager, CheckOwnPkeyC, std::int32_t, std::int32_t> {};
    struct CheckBlockGroupInUseC
        : TNativeCacheFunction<DBSetManager, CheckBlockGroupInUseC, std::int32_t, std::int32_t> {};
    struct CheckBuildingProducingByDBGroupC
        : TNativeCacheFunction<DBSetManager, CheckBuildingProducingByDBGroupC, std::int32_t, std::int32_t> {};
    struct GetDomainBlockSpace
        : TNativeCacheFunction<DBSetManager, GetDomainBlockSpace, std::int32_t, std::int32_t> {};

    // Buying and unlocking

    struct BuyOrUpgrade : TNativeCacheFunction<DBSetManager, BuyOrUpgrade, std::int32_t> {};
    /// Slot.
    struct Q_DomainBlockUnlock : TNativeCacheFunction<DBSetManager, Q_DomainBlockUnlock, std::int32_t> {};

    // The block maker

    struct Q_QueryForge : TNativeCacheFunction<DBSetManager, Q_QueryForge> {};
    struct Q_DoForge : TNativeCacheFunction<DBSetManager, Q_DoForge, DoForgeData> {};
    struct Q_ForgeSpeed : TNativeCacheFunction<DBSetManager, Q_ForgeSpeed> {};
    struct Q_GetForge : TNativeCacheFunction<DBSetManager, Q_GetForge> {};

    // Buildings of a group's theme, by the key of its `DomainBlockThemeBuilding` row

    struct Q_GetThemeBuildingList : TNativeCacheFunction<DBSetManager, Q_GetThemeBuildingList> {};
    /// Key: gives the state, and 1 when there is one.
    struct GetThemeBuildingData : TNativeCacheFunction<DBSetManager, GetThemeBuildingData, std::int32_t,
                                                       sUpdateDomainThemeBuilding, std::int32_t> {};
    /// Key, reward.
    struct Q_TakeReward : TNativeCacheFunction<DBSetManager, Q_TakeReward, std::int32_t, std::int32_t> {};

    // Not needed by anybody so far

    struct RemoveBlocksByBlockData : TNativeCacheFunction<DBSetManager, RemoveBlocksByBlockData, BlockData> {
    };
    struct RemoveBlocksByIndex : TNativeCacheFunction<DBSetManager, RemoveBlocksByIndex, std::int32_t> {};
    struct RemoveBlockByPkey : TNativeCacheFunction<DBSetManager, RemoveBlockByPkey, std::int32_t> {};
    struct GetLicenceC : TNativeCacheFunction<DBSetManager, GetLicenceC, NArray> {};
    struct CheckCanPlaceC : TNativeCacheFunction<DBSetManager, CheckCanPlaceC, CheckCanPlaceData> {};

protected:
    void Update() override;
};
static_assert(DBSetManager::GetThemeBuildingData::Block::Size() == 59);
