#pragma once

#include "common/FlagSet.h"

/// The player's quests: `PlayerData::Of<PlayerQuests>()`.
class PlayerQuests {
public:
    /// What the player has done, numbered by `QuestList.QuestFlag`.
    FlagSet m_allQuestFlags;

    bool GetSingleQuestFlag(std::uint32_t id) const {
        return m_allQuestFlags[static_cast<std::uint16_t>(id)];
    }
};
