#include "player/unlock/NativePlayerDataManager.h"

#include "player/PlayerData.h"
#include "player/unlock/PlayerUnlocks.h"

COMPONENT(NativePlayerDataManager);

REACHED_BY_LIBRARY(NativePlayerDataManager) {
    table.Function("GetUnlockFlags", &NativePlayerDataManager::GetUnlockFlags);
}

void NativePlayerDataManager::GetUnlockFlags(const UnlockFlagFromC& part) {
    m_unlockFlags.Add({}, part.Flags.GetArray<std::uint64_t>().value_or(std::vector<std::uint64_t>()));
}

void NativePlayerDataManager::SetUnlockFlagsToPlayerData() {
    const std::uint64_t count = GetUnlockListSize::Ask(this);
    PlayerData::Of<PlayerUnlocks>().SetAllUnlockFlags(m_unlockFlags.Take(), count);
}
