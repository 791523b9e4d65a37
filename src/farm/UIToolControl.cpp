#include "farm/UIToolControl.h"

#include "data/GameDataManager.h"

std::optional<ToolBarFunctionLevel> UIToolControl::GetToolByLevel(std::int32_t group, std::int32_t level) {
    return GameDataManager::FirstRow<ToolBarFunctionLevel>(
        [&](const ToolBarFunctionLevel& row) { return row.ToolGroup == group && row.ToolLevel == level; });
}
