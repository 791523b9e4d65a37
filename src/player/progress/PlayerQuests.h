#pragma once

#include <span>
#include <string>
#include <vector>

#include "common/enums/FlagSet.h"
#include "engine/core/life/Signal.h"
#include "protocol/enums/quests/QuestDataType.h"
#include "protocol/enums/quests/QuestTabType.h"
#include "protocol/records/QuestRecords.h"

/// A quest as the list beside the village shows it.
struct QuestDataForUIMain {
    Protocol::Data::QuestData sQuestData;
    eQuestDataType QuestType{};
    std::string Title;
    std::int32_t ReturnBiology = 0;  // who waits for it; 0: nobody
};

/// The player's quests: `PlayerData::Of<PlayerQuests>()`. Quests go by full keys of `QuestList`; one that the
/// tables don't know stays in the list, but nobody sees it. What can be asked about a quest is in
/// `quests/QuestService.h`.
class PlayerQuests {
public:
    using QuestData = Protocol::Data::QuestData;

    // What the player has done, numbered by `QuestList.QuestFlag`

    bool GetSingleQuestFlag(std::uint32_t id) const {
        return m_allQuestFlags[static_cast<std::uint16_t>(id)];
    }
    bool isQuestComplete(std::int32_t questPkey) const;

    // Quests under way: the one that has changed last comes first

    const std::vector<QuestData>& GetAllQuests() const { return m_playerQuests; }
    bool HasQuest(std::int32_t pKeyQuest) const;
    /// All zeros for one that the player hasn't.
    QuestData GetQuest(std::int32_t pKeyQuest) const;
    bool TryGetQuest(std::int32_t pKeyQuest, QuestData& data) const;
    /// The story waits for it: a favour asks for that, and it isn't done yet.
    bool IsStoryWaitingFor(Protocol::eQuestCondition what) const;
    /// Those of a tab of the quest window.
    std::vector<QuestData> GetQuests(eQuestTabType page) const;
    std::vector<QuestDataForUIMain> GetQuestsForUIMain(std::span<const eQuestDataType> types) const;
    /// The player has taken on a quest. `RequestQuestRefresh` came before.
    Signal<const QuestData&> OnAddQuestEvent;

    // Handing in (`quests/QuestReport.cpp`)

    /// Whether the player may hand it in now: their things are there, with `checkItemCost`, and there is room
    /// for the rewards. Then, with `sendApi`, the server is told.
    static void CheckAndCompleteQuest(std::int32_t pkeyQuest, bool checkItemCost, bool sendApi,
                                      Callback<void(bool)> onCheckEnd = {});

    // Ways to somewhere (`quests/Arrival.cpp`)

    /// Has the player's steps watched while a quest leads to a place.
    void CheckHasGoToLocationQuest() const;
    /// Tells the server when the player stands there.
    void CheckReachQuestPosition() const;

    // Boxes of the day that were taken, from 0

    bool GetSingleDailyQuestAvtiveRewardFlag(std::size_t index) const {
        return m_dailyQuestAvtiveRewardFlags[index];
    }

    // Badges: a new quest lights its own, and so does one that is complete

    /// The player has seen that tab.
    void CloseQuestRedPointByPage(eQuestTabType closeTab) const;

    // What the server says

    void SetQuestFlags(const std::vector<std::uint64_t>& flags, std::uint64_t bitLength) {
        m_allQuestFlags = FlagSet(flags, bitLength);
    }
    void SetSingleQuestFlag(std::uint32_t id, bool value);
    void SetQuestDatas(std::vector<QuestData> datas);
    void UpdateQuest(Protocol::eQuestUpdate updateType, const QuestData& data);
    void SetDailyQuestAvtiveRewardFlags(const std::vector<std::uint64_t>& flags) {
        m_dailyQuestAvtiveRewardFlags = FlagSet(flags, 0);
    }
    /// Ignored for a box that there isn't.
    void SetSingleDailyQuestAvtiveRewardFlag(std::uint32_t index, bool value) {
        m_dailyQuestAvtiveRewardFlags.Set(index, value);
    }

    FlagSet m_allQuestFlags;
    std::vector<QuestData> m_playerQuests;
    FlagSet m_dailyQuestAvtiveRewardFlags;

private:
    void initQuestLink() const;
    static void addNewQuestLink(std::int32_t questPKey);
    static void updateQuestRedPointStatus(const QuestData& data);
    static void removeQuestLink(std::int32_t questPKey);
};
