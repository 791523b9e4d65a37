/*
 * Keeps the reported level of a tool by its key, where a tool without an entry counts as level 1,
 * and looks up the table row of a group and level.
 */
#include "player/progress/PlayerTools.h"

#include "data/GameDataManager.h"
#include "engine/core/Log.h"
#include "player/PlayerPart.h"

PLAYER_PART(PlayerTools);

std::int32_t PlayerTools::GetToolLevel(std::int32_t toolKey) const {
    const auto found = ToolLevel.find(toolKey);
    return found == ToolLevel.end() ? 1 : found->second;
}

void PlayerTools::SetToolLevel(std::int32_t toolKey, std::int32_t level) {
    Log::Info("{} {}", toolKey, level);
    // Kept in 16 bits, so a level has to stay below 32768.
    ToolLevel[toolKey] = static_cast<std::int16_t>(level);
}

std::optional<ToolBarFunctionLevel> PlayerTools::GetToolByLevel(std::int32_t group, std::int32_t level) {
    return GameDataManager::FirstRow<ToolBarFunctionLevel>(
        [&](const ToolBarFunctionLevel& row) { return row.ToolGroup == group && row.ToolLevel == level; });
}
