#pragma once

#include <cstdint>

#include "protocol/records/ProgressRecords.h"

/// The player's action points, which come back with time: `PlayerData::Of<ActionPoints>()`. Times are the
/// server's, in seconds. Whoever reads brings the points up to date first, which may raise
/// `OnActionPtChanged`.
class ActionPoints {
public:
    std::int32_t ActionPt(std::uint64_t now = Now());
    /// What time restores goes up to here; gifts may go beyond.
    static std::int32_t ActionPtMax();
    /// Seconds until the next point, also when there are enough.
    std::int64_t ActionPtRemainTime(std::uint64_t now = Now());
    /// Seconds a point.
    static std::int64_t ActionPtRestoreTime();

    /// What the server says.
    void UpdateActionPtInfo(const Protocol::Data::sActionPtInfo& info, std::uint64_t now = Now());
    void UpdateActionPt(std::uint64_t now = Now());

private:
    static std::uint64_t Now();

    std::int32_t actionPt = 0;
    std::uint64_t lastRecoverTime = 0;
};
