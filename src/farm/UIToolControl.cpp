/*
 * Passes the search for a tool on to PlayerTools, keeping no state.
 */
#include "farm/UIToolControl.h"

#include "player/progress/PlayerTools.h"

std::optional<ToolBarFunctionLevel> UIToolControl::GetToolByLevel(std::int32_t group, std::int32_t level) {
    return PlayerTools::GetToolByLevel(group, level);
}
