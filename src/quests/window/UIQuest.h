/*
 * Describes the window that lists the player's quests, one tab at a time. Its parts share
 * m_nowQuestTabType: Open and OnToggleValueChanged set it, and the display methods read it to
 * decide which quests, title, countdown and daily bar are seen. One list serves all the tabs and
 * is refilled at each change.
 */
#pragma once

#include <vector>

#include "protocol/enums/quests/QuestTabType.h"
#include "protocol/records/QuestRecords.h"
#include "ui/UIBase.h"
#include "ui/lists/LongList.h"

class Text;
class UIQuestDailyProgressDisplay;
class UIQuestScrollItemDisplay;
class UIQuestTabDisplay;
class UIRect;
class UISoundEffectPlayer;
struct OnQuestCompleted;
struct OnQuestDailyRewardReceived;

/// The player's quests, by tabs: the story, the season, today.
///
///     UIManager::OpenUI<UIQuest>(eQuestTabType::Daily);
class UIQuest : public UIBase {
public:
    void Open(eQuestTabType tab = eQuestTabType::Story);

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;
    void UnregisterEvent() override;

private:
    using QuestData = Protocol::Data::QuestData;

    // Its controls
    void OnToggleValueChanged(int tab);
    void OnCloseBtnClicked() { Close(); }

    void DisplayQuests();
    // Builds a new list at each call and leaves the window unchanged, so the filtering and
    // ordering can be followed on their own.
    std::vector<QuestData> GetNowDisplayQuests() const;
    void ShowTime();
    void ShowDaily();
    void ShowQuest(UIQuestScrollItemDisplay& row, const QuestData& quest);
    void OnQuestScrollItemClicked(const QuestData& quest);
    void UpdateDaily();

    void HandleQuestCompleted(const OnQuestCompleted& answer);
    void HandleDailyReward(const OnQuestDailyRewardReceived& received);

    // Kept positive; ShowDaily negates it when it shifts the list.
    static constexpr float DAILY_TOP_GAP = 85;

    // Their order must match the numbers the toggles hand to OnToggleValueChanged.
    std::vector<Ref<UIQuestTabDisplay>> m_tabs;
    Ref<UIQuestDailyProgressDisplay> m_dailyProgressDisplay;
    LongList<UIQuestScrollItemDisplay, QuestData> m_scroll;
    Ref<Object> m_scrollItemPrototype, m_TimeObj;
    Ref<UIRect> m_questScrollRectTransform;
    Ref<Text> m_noQuestObj, m_titleText, m_TimeText;
    Ref<UISoundEffectPlayer> SEplayer;
    eQuestTabType m_nowQuestTabType = eQuestTabType::Story;
};
