#pragma once

#include <optional>

#include "native/NativeSingleton.h"
#include "native/TNativeCacheFunction.h"
#include "protocol/records/ProgressRecords.h"

/// The player's professions, which the game library keeps.
class ProfessionManager : public NativeSingleton<ProfessionManager> {
public:
    using sProfessionInfo = ::sProfessionInfo;

    /// None for a type below 1 and for one that the player hasn't.
    static std::optional<sProfessionInfo> GetData(std::int32_t type);
    /// Asks the server anew; the library calls `UpdateUICS` when it has answered.
    static void QuerySelf() { Q_QuerySelf::Do(_instance()); }

    /// Type: gives the player's level and experience, and 1 when there are any.
    struct GetDataByType : TNativeCacheFunction<ProfessionManager, GetDataByType, std::int32_t,
                                                sProfessionInfo, std::int32_t> {};
    struct Q_QuerySelf : TNativeCacheFunction<ProfessionManager, Q_QuerySelf> {};
};
static_assert(ProfessionManager::GetDataByType::Block::Size() == 17);
