#pragma once

#include <functional>
#include <vector>

#include "native/NativeSingleton.h"
#include "native/TNativeCacheFunction.h"
#include "protocol/records/PlayerRecords.h"
#include "protocol/records/farm/FishingRecords.h"

/// The course of a fishing session, whose rules are the game library's: tools, cast, bite, fight, catch. What
/// the player chose lies in its cache.
class FishingManager : public NativeSingleton<FishingManager> {
public:
    using sFishingPointPacket = FishingRecords::sFishingPointPacket;
    using sFishingResult = FishingRecords::sFishingResult;

    /// Whether the player may fish where they stand now; says why not with `msg`.
    static bool CheckFishingLicence(bool msg);
    /// Begins with the cast, after a look for rod, lure and room. False when nothing comes of it.
    static bool StartFishing();

    /// The `FishingRod` row in use, and the lure's item key; 0 for none.
    static std::int32_t Rod();
    static std::int32_t Lure();
    /// The player takes another one. It is in use at once, also before the library hears of it.
    static void TakeRod(std::int32_t rod);
    static void TakeLure(std::int32_t lure);
    static std::int32_t CountOf(std::int32_t lure);
    /// All that the player has.
    static std::vector<ItemData> Lures();

    /// Hears how the choice of tools went that a session waits for. Once, and only as long as the screen is
    /// locked for it.
    static inline std::function<void(bool succeeded)> On_A_SetToolConfig;

    // Functions of the library: tools

    struct Q_GetToolConfig : TNativeCacheFunction<FishingManager, Q_GetToolConfig> {};
    struct SetRod : TNativeCacheFunction<FishingManager, SetRod, std::int32_t> {};
    struct SetLure : TNativeCacheFunction<FishingManager, SetLure, std::int32_t> {};
    /// Rod, lure.
    struct Q_SetToolConfig
        : TNativeCacheFunction<FishingManager, Q_SetToolConfig, std::int32_t, std::int32_t> {};

    // The place, by the full `DomainBlockList` key of its land block; 0 off the blocks

    /// Key, 0: gives 1 where one may fish.
    struct CheckFishingPoint
        : TNativeCacheFunction<FishingManager, CheckFishingPoint, std::int32_t, std::int32_t> {};
    /// Key: gives the point's state, and 1 when there is one.
    struct GetFishingPointDataC : TNativeCacheFunction<FishingManager, GetFishingPointDataC, std::int32_t,
                                                       sFishingPointPacket, std::int32_t> {};

    // A session, in its order

    /// Domain id, group of the land block; 0, 0 off the blocks.
    struct Q_Begin : TNativeCacheFunction<FishingManager, Q_Begin, std::uint64_t, std::int32_t> {};
    struct Q_Cancel : TNativeCacheFunction<FishingManager, Q_Cancel> {};
    /// How good the cast was: an `eFishingCastingRangeType`.
    struct Q_FishHooked : TNativeCacheFunction<FishingManager, Q_FishHooked, std::int32_t> {};
    /// 1 for a won fight. 0 lands a plain fish and loses any other.
    struct Q_Finish : TNativeCacheFunction<FishingManager, Q_Finish, std::int32_t> {};
};
static_assert(FishingManager::GetFishingPointDataC::Block::Size() == 30);
