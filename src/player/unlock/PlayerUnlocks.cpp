#include "player/unlock/PlayerUnlocks.h"

#include "engine/core/Log.h"
#include "player/PlayerPart.h"

PLAYER_PART(PlayerUnlocks);

namespace {
void LogMissing(std::int32_t index) {
    Log::Error("UnlockFlags does not contain index {}", index);
}
}  // namespace

void PlayerUnlocks::SetAllUnlockFlags(const std::vector<std::uint64_t>& words, std::uint64_t count) {
    m_unlockFlags = FlagSet(words, count);
}

void PlayerUnlocks::SetSingleUnlockFlag(std::int32_t index, bool value) {
    if (!m_unlockFlags.Set(static_cast<std::uint32_t>(index), value)) LogMissing(index);
}

bool PlayerUnlocks::GetSingleUnlockFlag(std::int32_t index) const {
    const auto place = static_cast<std::uint32_t>(index);
    if (!m_unlockFlags.Empty() && !m_unlockFlags.Contains(place)) LogMissing(index);
    return m_unlockFlags[place];
}
