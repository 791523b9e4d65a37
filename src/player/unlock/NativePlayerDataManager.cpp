#include "player/unlock/NativePlayerDataManager.h"

#include "player/PlayerData.h"
#include "player/unlock/PlayerUnlocks.h"

COMPONENT(NativePlayerDataManager);

REACHED_BY_LIBRARY(NativePlayerDataManager) {
    table.Method("GetUnlockFlags", &NativePlayerDataManager::GetUnlockFlags);
}

void NativePlayerDataManager::GetUnlockFlags(void* block) {
    const auto part = InpPtrEX::ToStruct<UnlockFlagFromC>(block);
    m_unlockFlags.Add({}, part.Flags.GetArray<std::uint64_t>().value_or(std::vector<std::uint64_t>()));
}

void NativePlayerDataManager::SetUnlockFlagsToPlayerData() {
    const auto [count] = GetUnlockListSize::DoOut(this);
    PlayerData::Of<PlayerUnlocks>().SetAllUnlockFlags(m_unlockFlags.Take(), count);
}
