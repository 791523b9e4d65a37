#pragma once

#include <cstdint>

/// The tabs of the quest window: `QuestList.Page`.
enum class eQuestTabType : std::int32_t { Story = 1, Season = 3, Daily, Guild };
