/*
 * Copies the unlock rows into a map by the goods they open, so Init must run before a lookup; a
 * later row for the same goods replaces an earlier one.
 */
#include "guild/GuildShopUnlockService.h"

#include "data/GameDataManager.h"

void GuildShopUnlockService::Init() {
    GameDataManager::LoopTable<GuildShopUnlock>(
        [this](const GuildShopUnlock& row) { _map_shopListPKey_unlockData[row.UnlockShopId] = row; });
}

std::optional<GuildShopUnlock> GuildShopUnlockService::TryGetUnlockData(std::int32_t shopListPKey) const {
    const auto found = _map_shopListPKey_unlockData.find(shopListPKey);
    if (found == _map_shopListPKey_unlockData.end()) return std::nullopt;
    return found->second;
}
