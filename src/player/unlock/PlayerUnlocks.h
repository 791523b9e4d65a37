#pragma once

#include "common/enums/FlagSet.h"

/// What the player has unlocked: `PlayerData::Of<PlayerUnlocks>()`. The flags are numbered by
/// `UnlockResourseList.UnlockFlag`; `UnlockService` asks by the keys of that table.
class PlayerUnlocks {
public:
    /// In place of all flags so far.
    void SetAllUnlockFlags(const std::vector<std::uint64_t>& words, std::uint64_t count);
    /// Ignored for a flag that isn't there, and before the flags have come: they bring it.
    void SetSingleUnlockFlag(std::int32_t index, bool value);
    bool GetSingleUnlockFlag(std::int32_t index) const;

private:
    FlagSet m_unlockFlags;
};
