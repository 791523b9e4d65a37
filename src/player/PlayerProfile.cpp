#include "player/PlayerProfile.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/rows/BuildingsRows.h"
#include "native/NCacheData.h"
#include "player/PlayerPart.h"

PLAYER_PART(PlayerProfile);

void PlayerProfile::Init() {
    GameDataManager::LoopTable<LevelList>([this](const LevelList& level) {
        const auto number = static_cast<std::uint32_t>(GameDataManager::HalfKey(level.Pkey));
        PlayerMaxLevel = std::max(PlayerMaxLevel, number);
    });
}

std::optional<float> PlayerProfile::LevelProgress() const {
    const auto level = GameDataManager::GetData<LevelList>(data.Level, Key::Row);
    if (!level) return std::nullopt;
    if (level->LevelExp <= 0) return 1.0f;  // the last level leads nowhere
    return std::min(static_cast<float>(data.Exp) / static_cast<float>(level->LevelExp), 1.0f);
}

std::uint32_t OwnId() {
    return PlayerData::Of<PlayerProfile>().PlayerId();
}
std::int32_t OwnLevel() {
    return static_cast<std::int32_t>(PlayerData::Of<PlayerProfile>().data.Level);
}

namespace {

/// The game library asks for the record through its cache. Before there is a player, the flags stay as it has
/// them.
void GetPlayerDataToC(Protocol::Data::PlayerData& data) {
    const auto flags = data.FlagData;
    data = PlayerData::Of<PlayerProfile>().data;
    if (data.PlayerId == 0) data.FlagData = flags;
}

REACHED_BY_LIBRARY(NCacheData) {
    table.Function("GetPlayerDataToC", &GetPlayerDataToC);
}

}  // namespace
