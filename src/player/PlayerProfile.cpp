#include "player/PlayerProfile.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/rows/BuildingsRows.h"
#include "native/NCacheData.h"
#include "player/PlayerData.h"

void PlayerProfile::Init() {
    GameDataManager::LoopTable<LevelList>([this](const LevelList& level) {
        const auto number = static_cast<std::uint32_t>(GameDataManager::HalfKey(level.Pkey));
        PlayerMaxLevel = std::max(PlayerMaxLevel, number);
    });
}

namespace {

/// The game library asks for the record through its cache.
void GetPlayerDataToC(NCacheData&, void* block) {
    Pack(static_cast<std::byte*>(block), PlayerData::Of<PlayerProfile>().data);
}

REACHED_BY_LIBRARY(NCacheData) {
    table.Method("GetPlayerDataToC", &GetPlayerDataToC);
}

}  // namespace
