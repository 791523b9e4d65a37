#include "player/unlock/NativePlayerDataManager.h"

#include "native/Read.h"
#include "player/PlayerData.h"
#include "player/unlock/PlayerUnlocks.h"

COMPONENT(NativePlayerDataManager);

REACHED_BY_LIBRARY(NativePlayerDataManager) {
    table.Function("GetUnlockFlags", &NativePlayerDataManager::GetUnlockFlags);
}

void NativePlayerDataManager::GetUnlockFlags(const UnlockFlagFromC& part) {
    m_unlockFlags.Add({}, ListOf<std::uint64_t>(part.Flags));
}

void NativePlayerDataManager::SetUnlockFlagsToPlayerData() {
    const std::uint64_t count = GetUnlockListSize::Ask(this);
    PlayerData::Of<PlayerUnlocks>().SetAllUnlockFlags(m_unlockFlags.Take(), count);
}
