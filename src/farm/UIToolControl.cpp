#include "farm/UIToolControl.h"

#include "data/GameDataManager.h"

std::optional<ToolBarFunctionLevel> UIToolControl::GetToolByLevel(std::int32_t group, std::int32_t level) {
    std::optional<ToolBarFunctionLevel> found;
    GameDataManager::LoopTable_Break<ToolBarFunctionLevel>([&](const ToolBarFunctionLevel& row) {
        if (row.ToolGroup == group && row.ToolLevel == level) found = row;
        return found.has_value();
    });
    return found;
}
