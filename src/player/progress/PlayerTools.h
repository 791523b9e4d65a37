#pragma once

#include <cstdint>
#include <map>
#include <optional>

#include "data/rows/BuildingsRows.h"

/// Levels of the player's tools, by the tools' full keys: `PlayerData::Of<PlayerTools>()`.
class PlayerTools {
public:
    /// 1 unless the server said otherwise.
    std::int32_t GetToolLevel(std::int32_t toolKey) const;
    void SetToolLevel(std::int32_t toolKey, std::int32_t level);

    /// The tool of that group and level, whether the player has it or not.
    static std::optional<ToolBarFunctionLevel> GetToolByLevel(std::int32_t group, std::int32_t level);

private:
    std::map<std::int32_t, std::int16_t> ToolLevel;
};
