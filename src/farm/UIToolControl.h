#pragma once

#include <optional>

#include "data/rows/BuildingsRows.h"

/// The player's tools. Their panel doesn't exist yet.
class UIToolControl {
public:
    /// The tool of that group and level.
    static std::optional<ToolBarFunctionLevel> GetToolByLevel(std::int32_t group, std::int32_t level);
};
