/*
 * Fills one row of the quest window from a quest record: portrait, title, condition, rewards,
 * buttons and red point. `Display` looks up the quest's table row, asks `QuestService` for its
 * state and texts, and keeps the record in `QuestData`. The button handlers act on that kept
 * record, so `Display` has to run before a click means anything. The two helpers at the top choose
 * portrait and title from the table row alone.
 */
#include "quests/window/UIQuestScrollItemDisplay.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/CreaturesRows.h"
#include "data/rows/QuestsRows.h"
#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "player/progress/PlayerQuests.h"
#include "quests/QuestRequests.h"
#include "quests/QuestService.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/look/IconManager.h"
#include "ui/widgets/UIMissionRewardIcon.h"

COMPONENT(UIQuestScrollItemDisplay);

void UIQuestScrollItemDisplay::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_npcIconRawImage, m_questTitleText, m_questConditionText, m_rewards, m_deleteBtnObj,
                m_finishBtnObj, RedPointObj);
    BIND_HANDLERS(bind, OnClicked, OnDeleteBtnClicked, OnFinishBtnClicked);
}

namespace {

/// Who asks for it.
std::string PortraitOf(const QuestList& quest) {
    // `Everybody` follows `Season` and so is 4. A value of 0 or 2 matches no case and gets the
    // picture of the default branch.
    enum Photo { Creature = 1, Season = 3, Everybody };
    constexpr const char* everybody = "Icon/img_099";
    switch (quest.ProfilePhoto) {
        case Everybody:
            return everybody;
        case Season:
            return "Icon/img_098";
        case Creature: {
            if (quest.ReturnBiology == 0) {
                Log::Info("ReturnBiology欄位是0，使用預設圖片, questList.pkey: {}", quest.Pkey);
                return everybody;
            }
            const auto npc = GameDataManager::GetData<BiologyList>(quest.ReturnBiology, Key::Full);
            // A creature that isn't in the table gets the same picture as a quest that names none.
            return npc ? npc->BiologyIcon._String() : everybody;
        }
        default:
            Log::Error("ProfilePhoto欄位是0，使用預設圖片");
            return "Icon/icon_item_0016";
    }
}

// Main and branch quests wrap the name in a text of their own; any other type shows the bare name.
std::string TitleOf(const QuestList& quest) {
    constexpr std::int32_t ofStory = 1810732, ofVillage = 1810733;
    const std::string name = StringReader::GetString(quest.NameId);
    switch (static_cast<eQuestDataType>(quest.Type)) {
        case eQuestDataType::Main:
            return StringReader::GetString(ofStory, name);
        case eQuestDataType::Branch:
            return StringReader::GetString(ofVillage, name);
        default:
            return name;
    }
}

}  // namespace

void UIQuestScrollItemDisplay::Display(const QuestInfo& data) {
    // Kept before the lookup: if the quest has no table row, the widgets stay as they were, but
    // the handlers already use the new record.
    QuestData = data;
    const auto quest = GameDataManager::GetData<QuestList>(data.PKeyQuest, Key::Full);
    if (!quest) return;
    const bool isComplete = QuestService::CheckQuestComplete(data.PKeyQuest);
    IconManager::GetRawImageIcon(m_npcIconRawImage, PortraitOf(*quest));
    m_questTitleText->SetText(TitleOf(*quest));
    m_questConditionText->SetText(QuestService::GetQuestContent(data));

    const auto rewards = QuestService::GetQuestReward(data.PKeyQuest);
    // Runs over the slots, not the rewards. With four slots and two rewards, slots 0 and 1 are
    // filled and 2 and 3 hidden; rewards beyond the last slot aren't shown.
    for (std::size_t i = 0; i < m_rewards.size(); ++i) {
        m_rewards[i]->object->SetActive(i < rewards.size());
        if (i < rewards.size()) m_rewards[i]->SetInfo(rewards[i]);
    }
    // The two buttons never show together, as one needs an unfinished quest and the other a
    // complete one. A complete quest that names a creature in `ReturnBiology` shows neither.
    m_deleteBtnObj->SetActive(!isComplete && quest->Giveup == 0);
    m_finishBtnObj->SetActive(isComplete && quest->ReturnBiology == 0);
    RedPointObj->SetActive(RedPointQuest::GetStatusForCall(data.PKeyQuest));
}

void UIQuestScrollItemDisplay::OnDeleteBtnClicked() {
    Input::EndTaps();  // the next quest moves up
    ZORProtocol::Request_Q_QuestAbort(QuestData.PKeyQuest);
}

void UIQuestScrollItemDisplay::OnFinishBtnClicked() {
    PlayerQuests::CheckAndCompleteQuest(QuestData.PKeyQuest, true, true);
}
