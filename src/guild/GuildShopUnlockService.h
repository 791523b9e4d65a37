#pragma once

#include <cstdint>
#include <map>
#include <optional>

#include "common/Singleton.h"
#include "data/rows/MapRows.h"

/// What it takes to open goods for the whole guild.
class GuildShopUnlockService : public Singleton<GuildShopUnlockService> {
public:
    /// None for goods that are always open.
    std::optional<GuildShopUnlock> TryGetUnlockData(std::int32_t shopListPKey) const;

    void Init();

private:
    std::map<std::int32_t, GuildShopUnlock> _map_shopListPKey_unlockData;
};
