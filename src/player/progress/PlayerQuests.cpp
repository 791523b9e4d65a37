/*
 * Keeps the quests under way and the flags of what was done, as the server reports them, with the
 * badges in step. SetQuestDatas replaces the whole list and UpdateQuest changes one quest; both
 * raise RequestQuestRefresh after list and badges are up to date. Page, type and badge come from
 * the quest's row in QuestList, so a quest without a row is passed over there.
 */
#include "player/progress/PlayerQuests.h"

#include <algorithm>
#include <utility>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/QuestsRows.h"
#include "engine/core/Log.h"
#include "events/QuestEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerPart.h"
#include "ui/TutorialManager2.h"
#include "ui/badges/RedPointKinds.h"

PLAYER_PART(PlayerQuests);

using Protocol::eQuestUpdate;
using Protocol::Data::QuestData;

namespace {

std::optional<QuestList> RowOf(std::int32_t quest) {
    return GameDataManager::GetData<QuestList>(quest, Key::Full, false);
}

eQuestTabType PageOf(const QuestList& row) {
    return static_cast<eQuestTabType>(row.Page);
}

}  // namespace

// Flags

bool PlayerQuests::isQuestComplete(std::int32_t questPkey) const {
    // Goes by the row's flag and not by the list of quests under way; without a row the answer is
    // no.
    const auto row = RowOf(questPkey);
    return row && GetSingleQuestFlag(static_cast<std::uint32_t>(row->QuestFlag));
}

void PlayerQuests::SetSingleQuestFlag(std::uint32_t id, bool value) {
    if (m_allQuestFlags.Empty())
        Log::Error("m_allQuestFlags == null !!");
    else
        m_allQuestFlags.Set(static_cast<std::uint16_t>(id), value);
    TutorialManager2::CheckStepFinish(TeachConditionType::QuestCheck);
}

// The list

bool PlayerQuests::HasQuest(std::int32_t pKeyQuest) const {
    QuestData data;
    return TryGetQuest(pKeyQuest, data);
}

bool PlayerQuests::IsStoryWaitingFor(Protocol::eQuestCondition what) const {
    return std::ranges::any_of(m_playerQuests, [&](const QuestData& quest) {
        // A complete quest skips the table and so can't match.
        const auto row = quest.IsComplete() ? std::nullopt : RowOf(quest.PKeyQuest);
        return row && row->Type == static_cast<std::int32_t>(eQuestDataType::Main) &&
               row->ConditionType == static_cast<std::int32_t>(what);
    });
}

QuestData PlayerQuests::GetQuest(std::int32_t pKeyQuest) const {
    QuestData data;
    TryGetQuest(pKeyQuest, data);
    return data;
}

bool PlayerQuests::TryGetQuest(std::int32_t pKeyQuest, QuestData& data) const {
    const auto found = std::ranges::find(m_playerQuests, pKeyQuest, &QuestData::PKeyQuest);
    // data is overwritten in either case, so what the caller had in it doesn't stay when the quest
    // is missing.
    data = found == m_playerQuests.end() ? QuestData() : *found;
    return found != m_playerQuests.end();
}

std::vector<QuestData> PlayerQuests::GetQuests(eQuestTabType page) const {
    std::vector<QuestData> quests;
    for (const QuestData& quest : m_playerQuests)
        if (const auto row = RowOf(quest.PKeyQuest); row && PageOf(*row) == page) quests.push_back(quest);
    return quests;
}

std::vector<QuestDataForUIMain> PlayerQuests::GetQuestsForUIMain(
    std::span<const eQuestDataType> types) const {
    std::vector<QuestDataForUIMain> quests;
    for (const QuestData& quest : m_playerQuests) {
        const auto row = RowOf(quest.PKeyQuest);
        const auto type = row ? static_cast<eQuestDataType>(row->Type) : eQuestDataType::None;
        // Testing row keeps a quest without one out even when None is among the types asked for.
        if (row && std::ranges::find(types, type) != types.end())
            quests.push_back({quest, type, StringReader::GetString(row->NameId), row->ReturnBiology});
    }
    return quests;
}

void PlayerQuests::SetQuestDatas(std::vector<QuestData> datas) {
    // The new list must be in place first, since HasQuest below looks there for what has gone.
    const std::vector<QuestData> before = std::exchange(m_playerQuests, std::move(datas));
    for (const QuestData& quest : before)  // some may have gone while there was no connection
        if (!HasQuest(quest.PKeyQuest)) removeQuestLink(quest.PKeyQuest);
    CheckHasGoToLocationQuest();
    initQuestLink();
    ZOREvent::Raise(RequestQuestRefresh{});
}

// Takes the old entry out and, for Add, puts the new one in front; with another update type the
// quest is just removed. data must not be an element of m_playerQuests, because the erase would
// shift it while it is still needed.
void PlayerQuests::UpdateQuest(eQuestUpdate updateType, const QuestData& data) {
    const auto found = std::ranges::find(m_playerQuests, data.PKeyQuest, &QuestData::PKeyQuest);
    // Has to be settled before the erase, which makes found invalid.
    const bool isNew = found == m_playerQuests.end() && updateType == eQuestUpdate::Add;
    if (found != m_playerQuests.end()) m_playerQuests.erase(found);
    if (updateType == eQuestUpdate::Add) {
        m_playerQuests.insert(m_playerQuests.begin(), data);
        // A known quest needs no new link; its badge just follows whether it is complete.
        isNew ? addNewQuestLink(data.PKeyQuest) : updateQuestRedPointStatus(data);
    } else {
        removeQuestLink(data.PKeyQuest);
    }
    CheckHasGoToLocationQuest();
    ZOREvent::Raise(RequestQuestRefresh{});
    // Comes last, so listeners find the quest in the list and its badge set.
    if (isNew) OnAddQuestEvent(data);
}

// Badges

void PlayerQuests::initQuestLink() const {
    for (const QuestData& quest : m_playerQuests) {
        const auto row = RowOf(quest.PKeyQuest);
        if (!row) continue;
        RedPointQuestPage::AddRefQuest(PageOf(*row), quest.PKeyQuest);
        // Quests from a whole list don't count as new, so here the badge depends on being complete
        // alone.
        RedPointQuest::SetStatusForCall(quest.PKeyQuest, quest.IsComplete());
    }
}

void PlayerQuests::addNewQuestLink(std::int32_t questPKey) {
    const auto row = RowOf(questPKey);
    if (!row) return;
    RedPointQuest::SetStatusForce(questPKey, true);
    RedPointQuestPage::AddRefQuest(PageOf(*row), questPKey);
}

void PlayerQuests::updateQuestRedPointStatus(const QuestData& data) {
    if (RowOf(data.PKeyQuest)) RedPointQuest::SetStatusForCall(data.PKeyQuest, data.IsComplete());
}

void PlayerQuests::removeQuestLink(std::int32_t questPKey) {
    const auto row = RowOf(questPKey);
    // The row gives the page to unlink from; without one, addNewQuestLink and initQuestLink made
    // no link either.
    if (!row) return;
    RedPointQuest::SetStatusForce(questPKey, false);
    RedPointQuestPage::RemoveRefQuest(PageOf(*row), questPKey);
}

void PlayerQuests::CloseQuestRedPointByPage(eQuestTabType closeTab) const {
    // Complete quests lose their badge too. GetQuests hands out a copy, so the loop doesn't depend
    // on the list staying the same.
    for (const QuestData& quest : GetQuests(closeTab))
        RedPointQuest::SetStatusForCall(quest.PKeyQuest, false);
}
