#pragma once

#include "native/NativeSingleton.h"
#include "native/TNativeCacheFunction.h"
#include "protocol/records/BlockSetRecords.h"

/// The older editor of the land blocks. The game library keeps the set that is being edited: what is changed
/// is kept by the next `SetDataOKC` and dropped by the next `SetDataCancelC`.
class UIDomainblockSetC : public NativeSingleton<UIDomainblockSetC> {
public:
    using BlockData = BlockSetRecords::BlockData;
    using RemoveBuildingData = BlockSetRecords::RemoveBuildingData;
    using CheckCanPlaceData = BlockSetRecords::CheckCanPlaceData;

    static UIDomainblockSetC* Instance() { return _instance(); }

    // The edited set

    struct ResetDataC : TNativeCacheFunction<UIDomainblockSetC, ResetDataC> {};
    struct SetDataOKC : TNativeCacheFunction<UIDomainblockSetC, SetDataOKC> {};
    struct SetDataCancelC : TNativeCacheFunction<UIDomainblockSetC, SetDataCancelC> {};
    /// Gives 1 when something was changed and not submitted.
    struct CheckModifyC : TNativeCacheFunction<UIDomainblockSetC, CheckModifyC, std::int32_t> {};
    /// Gives 1 when it may be submitted.
    struct CheckSubmitC : TNativeCacheFunction<UIDomainblockSetC, CheckSubmitC, std::int32_t> {};
    /// Gives 1 or more when a building is producing.
    struct CheckBuildingProducingC
        : TNativeCacheFunction<UIDomainblockSetC, CheckBuildingProducingC, std::int32_t> {};
    struct SubmitC : TNativeCacheFunction<UIDomainblockSetC, SubmitC> {};

    // Slots

    /// Slot: gives what lies there.
    struct GetBlockDataC : TNativeCacheFunction<UIDomainblockSetC, GetBlockDataC, BlockData> {};
    /// Slot, block, rotation: gives the `licence` 1 when it may lie there.
    struct CheckAddBlockC : TNativeCacheFunction<UIDomainblockSetC, CheckAddBlockC, BlockData> {};
    struct AddBlockC : TNativeCacheFunction<UIDomainblockSetC, AddBlockC, BlockData> {};
    struct RemoveBlocksByIndex : TNativeCacheFunction<UIDomainblockSetC, RemoveBlocksByIndex, std::int32_t> {
    };
    /// Takes out what the block would cover.
    struct RemoveBlocksByBlockData
        : TNativeCacheFunction<UIDomainblockSetC, RemoveBlocksByBlockData, BlockData> {};
    struct CheckCanPlaceC : TNativeCacheFunction<UIDomainblockSetC, CheckCanPlaceC, CheckCanPlaceData> {};
    struct GetLicenceC : TNativeCacheFunction<UIDomainblockSetC, GetLicenceC, NArray> {};

    // Buildings that the set pushes into storage

    struct UpdateRemoveBuildingIDsC : TNativeCacheFunction<UIDomainblockSetC, UpdateRemoveBuildingIDsC> {};
    /// The next `RemoveBuildingData` after the given one; null begins and ends the walk.
    struct LoopRemoveBuildingIDsC : TNativeCacheFunction<UIDomainblockSetC, LoopRemoveBuildingIDsC, NPtr> {};

    // Questions about a group or block: key, 0: give the answer

    struct CheckOwnGroupC
        : TNativeCacheFunction<UIDomainblockSetC, CheckOwnGroupC, std::int32_t, std::int32_t> {};
    struct CheckOwnPkeyC
        : TNativeCacheFunction<UIDomainblockSetC, CheckOwnPkeyC, std::int32_t, std::int32_t> {};
    struct CheckBlockGroupInUseC
        : TNativeCacheFunction<UIDomainblockSetC, CheckBlockGroupInUseC, std::int32_t, std::int32_t> {};

    struct BuyOrUpgrade : TNativeCacheFunction<UIDomainblockSetC, BuyOrUpgrade, std::int32_t> {};
};
