#pragma once

#include <vector>

#include "common/enums/FlagSet.h"
#include "native/Packed.h"

namespace Protocol {

enum class eQuestUpdate : std::uint32_t { Add, Del };

namespace Data {

struct QuestData {
    std::int32_t PKeyQuest = 0;
    std::uint32_t Current = 0;  // how far it is
    std::uint32_t Target = 0;
};
static_assert(PackedSize<QuestData> == 12);

}  // namespace Data
}  // namespace Protocol

/// The player's quests: `PlayerData::Of<PlayerQuests>()`.
class PlayerQuests {
public:
    /// What the player has done, numbered by `QuestList.QuestFlag`.
    FlagSet m_allQuestFlags;
    /// The newest first.
    std::vector<Protocol::Data::QuestData> m_playerQuests;
    /// The boxes of the day that were taken.
    FlagSet m_dailyQuestAvtiveRewardFlags;

    bool GetSingleQuestFlag(std::uint32_t id) const {
        return m_allQuestFlags[static_cast<std::uint16_t>(id)];
    }

    // What the server says

    void SetSingleQuestFlag(std::uint32_t id, bool value);
    void UpdateQuest(Protocol::eQuestUpdate updateType, const Protocol::Data::QuestData& data);
    /// Ignored for a box that there isn't.
    void SetSingleDailyQuestAvtiveRewardFlag(std::uint32_t index, bool value) {
        m_dailyQuestAvtiveRewardFlags.Set(index, value);
    }
};
