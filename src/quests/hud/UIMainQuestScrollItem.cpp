/*
 * Fills one quest row with title, text, background and red point. The text depends on whether the
 * player already has the quest or it is still waiting; completeness and the red point are looked
 * up by key at each display, so a row shows changes only after Display runs again.
 */
#include "quests/hud/UIMainQuestScrollItem.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/QuestsRows.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "quests/QuestService.h"
#include "ui/badges/RedPointKinds.h"

COMPONENT(UIMainQuestScrollItem);

void UIMainQuestScrollItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_titleText, m_contentText, m_bgImage, RedPoint);
    BIND_HANDLERS(bind, OnClicked);
}

static std::string TitleOf(const QuestDataForUIMain& quest) {
    constexpr std::int32_t ofStory = 1810732, ofVillage = 1810733, ofSeason = 1811138;
    switch (quest.QuestType) {
        case eQuestDataType::Main:
            return StringReader::GetString(ofStory, quest.Title);
        case eQuestDataType::Branch:
            return StringReader::GetString(ofVillage, quest.Title);
        case eQuestDataType::Season:
            return StringReader::GetString(ofSeason, quest.Title);
        default:
            // Other types show their title without a surrounding phrase.
            return quest.Title;
    }
}

void UIMainQuestScrollItem::Display(const QuestDataForUIMain& data) {
    PlayerQuestData = data.sQuestData;
    m_titleText->SetText(TitleOf(data));
    // The table row is fetched only for a quest the player doesn't have, and its presence then
    // selects the waiting text. If the table has no such row either, the ordinary content is used.
    const auto row = PlayerData::Of<PlayerQuests>().HasQuest(data.sQuestData.PKeyQuest)
                         ? std::nullopt
                         : GameDataManager::GetData<QuestList>(data.sQuestData.PKeyQuest, Key::Full);
    m_contentText->SetText(row ? QuestService::GetWaitingContent(*row)
                               : QuestService::GetQuestContent(data.sQuestData));
    const bool isComplete = QuestService::CheckQuestComplete(data.sQuestData.PKeyQuest);
    m_bgImage->SetAddress(isComplete ? "UIShareAtlas/img_032_2" : "UIShareAtlas/img_032");
    RedPoint->SetActive(RedPointQuest::GetStatusForCall(data.sQuestData.PKeyQuest));
}
