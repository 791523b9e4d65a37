/*
 * Fills the quest window for the tab held in m_nowQuestTabType. Opening, changing the tab and a
 * quest refresh lead to DisplayQuests, which takes the picked and ordered quests, sets the title
 * and the notice for an empty list, and hands the quests to m_scroll, whose rows are filled by
 * ShowQuest. The daily points and the countdown also have events of their own, which refresh them
 * without rebuilding the list. The tab has to be set before DisplayQuests runs, and a tab's badges
 * are closed while it is still the current one.
 */
#include "quests/window/UIQuest.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/QuestsRows.h"
#include "engine/core/time/Timers.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Text.h"
#include "events/PlayerEvents.h"
#include "events/QuestEvents.h"
#include "player/PlayerData.h"
#include "player/PlayerRequests.h"
#include "player/progress/FixedEvents.h"
#include "player/progress/PlayerQuests.h"
#include "player/reward/UIQuantityReward.h"
#include "quests/QuestService.h"
#include "quests/guide/PlayerGuideManager.h"
#include "quests/window/UIQuestDailyProgressDisplay.h"
#include "quests/window/UIQuestScrollItemDisplay.h"
#include "quests/window/UIQuestTabDisplay.h"
#include "session/TimeComponent.h"
#include "session/clock/Countdown.h"
#include "ui/TutorialManager2.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/badges/UIRedPointCount.h"
#include "ui/sound/UISoundEffectPlayer.h"

using Protocol::eFixedEvent;

COMPONENT(UIQuest);
COMPONENT(UIQuestTabDisplay);

void UIQuest::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, m_tabs, m_dailyProgressDisplay, m_scroll, m_scrollItemPrototype, m_noQuestObj,
                m_TimeObj, m_questScrollRectTransform, m_titleText, m_TimeText, SEplayer);
    BIND_HANDLERS(bind, OnToggleValueChanged, OnCloseBtnClicked);
}

void UIQuestTabDisplay::SetToggleOn() {
    m_toggle->SetValueQuietly(true);
}

// Its life

void UIQuest::Init() {
    m_scroll.SetUp(this, m_scrollItemPrototype, &UIQuest::ShowQuest);
}

/// What begins anew each day may have done so.
static void CheckQuestFixedEvent(eFixedEvent type) {
    // The server is asked only when its time is past the stored one; a stored time of 0 counts as
    // past.
    if (TimeComponent::GetServerTime() > PlayerData::Of<FixedEvents>().GetFixedEventData(type))
        ZORProtocol::Request_Q_FixedEvent(type);
}

void UIQuest::RegisterEvent() {
    Listen(&UIQuest::HandleQuestCompleted);
    Listen<RequestQuestRefresh>(&UIQuest::DisplayQuests);
    Listen<OnDailyActiveChanged>(&UIQuest::UpdateDaily);
    Listen(&UIQuest::HandleDailyReward);
    Listen<OnFixedEvent>(&UIQuest::ShowTime);
    ShowTime();
    for (const eFixedEvent type :
         {eFixedEvent::DailyReward, eFixedEvent::DailyActive, eFixedEvent::DailyQuest})
        CheckQuestFixedEvent(type);
}

void UIQuest::Open(eQuestTabType tab) {
    // Set first, because everything DisplayQuests shows depends on it.
    m_nowQuestTabType = tab;
    DisplayQuests();
    for (const UIQuestTabDisplay* display : m_tabs) {
        const auto show = [this, display](RedPointResults results) {
            display->RedPoint->ShowResults(results);
            m_scroll.Refresh();  // its quests' own badges have changed, too
        };
        RedPointQuestPage::AddItemCallBack(display->Index, {WhileShown(), show}, true);
    }
}

void UIQuest::UnregisterEvent() {
    // Closing the window counts as leaving the current tab, as in OnToggleValueChanged.
    PlayerData::Of<PlayerQuests>().CloseQuestRedPointByPage(m_nowQuestTabType);
    TutorialManager2::FinishQuest();
}

void UIQuest::OnToggleValueChanged(int tab) {
    if (tab < 0 || tab >= std::ssize(m_tabs)) return;
    // The number from the toggle is a position in m_tabs; which quests belong to it is told by
    // that tab's Index.
    const eQuestTabType chosen = m_tabs[static_cast<std::size_t>(tab)]->Index;
    // DisplayQuests itself switches on the current tab's toggle, so even a call coming back from
    // that would end here.
    if (chosen == m_nowQuestTabType) return;
    // This has to come before the change below, while the field still names the tab being left.
    PlayerData::Of<PlayerQuests>().CloseQuestRedPointByPage(m_nowQuestTabType);
    m_nowQuestTabType = chosen;
    DisplayQuests();
}

/// Until the day begins anew. Nothing stands there while that isn't known.
void UIQuest::ShowTime() {
    const std::uint64_t end = PlayerData::Of<FixedEvents>().GetFixedEventData(eFixedEvent::DailyReward);
    const bool isTimed =
        m_nowQuestTabType == eQuestTabType::Daily || m_nowQuestTabType == eQuestTabType::Season;
    // The story has no countdown, and an end that is 0 or already past hides it on the other tabs
    // as well.
    m_TimeObj->SetActive(isTimed && end > TimeComponent::GetServerTime());
    Countdown::Show(m_TimeText, end);
}

// The list

namespace {

using Protocol::Data::QuestData;

bool IsComplete(const QuestData& quest) {
    return quest.IsComplete();
}

// A quest without a row counts as None, which drops it from the story tab.
eQuestDataType TypeOf(const QuestData& quest) {
    const auto row = GameDataManager::GetData<QuestList>(quest.PKeyQuest, Key::Full, false);
    return row ? static_cast<eQuestDataType>(row->Type) : eQuestDataType::None;
}

/// The season has begun for this player.
bool IsSeasonOpen() {
    // The variable holds the number of a quest flag, not the state itself. If it is missing or 0,
    // the season counts as closed and its tab stays empty.
    constexpr std::int32_t flagOfSeason = 154;
    const std::int32_t flag = GameDataManager::GetVariableInteger(flagOfSeason, 0);
    return flag > 0 && PlayerData::Of<PlayerQuests>().GetSingleQuestFlag(static_cast<std::uint32_t>(flag));
}

}  // namespace

std::vector<QuestData> UIQuest::GetNowDisplayQuests() const {
    auto quests = PlayerData::Of<PlayerQuests>().GetQuests(m_nowQuestTabType);
    if (m_nowQuestTabType == eQuestTabType::Season && !IsSeasonOpen()) return {};
    // What went on last comes first in the player's list. Only the story shows it so: tasks keep their
    // places.
    if (m_nowQuestTabType != eQuestTabType::Story) std::ranges::sort(quests, {}, &QuestData::PKeyQuest);
    // Completed quests move to the front and the order within both parts is kept: of 3, 5 and 9
    // with 9 completed, the list becomes 9, 3, 5.
    std::ranges::stable_partition(quests, IsComplete);
    if (m_nowQuestTabType != eQuestTabType::Story) return quests;
    std::erase_if(quests, [](const QuestData& quest) {
        return TypeOf(quest) != eQuestDataType::Main && TypeOf(quest) != eQuestDataType::Branch;
    });
    // This second partition has to follow the first. As both are stable, the result is completed
    // main quests, other main quests, completed branch quests, other branch quests.
    std::ranges::stable_partition(
        quests, [](const QuestData& quest) { return TypeOf(quest) == eQuestDataType::Main; });
    return quests;
}

void UIQuest::DisplayQuests() {
    std::vector<QuestData> quests = GetNowDisplayQuests();
    constexpr std::int32_t nothing = 1773001, waitsForLevel = 1773007;
    const auto next =
        m_nowQuestTabType == eQuestTabType::Story ? QuestService::GetWaitingChapter() : std::nullopt;
    // The notice has three forms: a general one if no chapter waits, the chapter's own content if
    // CheckAcceptQuest passes it, and otherwise the level it needs. It is set even when there are
    // quests, but then stays hidden.
    if (!next)
        m_noQuestObj->SetText(StringReader::GetString(nothing));
    else if (QuestService::CheckAcceptQuest(next->Pkey, eQuestDataType::Main))
        m_noQuestObj->SetText(QuestService::GetWaitingContent(*next));
    else
        m_noQuestObj->SetText(StringReader::GetString(waitsForLevel, next->LevelMinimun));
    // The list is moved into m_scroll further down, so whether it is empty must be asked before
    // that.
    m_noQuestObj->object->SetActive(quests.empty());
    ShowDaily();
    constexpr std::int32_t ofStory = 1810251, ofSeason = 1810342, ofToday = 1810258;
    switch (m_nowQuestTabType) {
        case eQuestTabType::Story:
            m_titleText->SetText(StringReader::GetString(ofStory));
            break;
        case eQuestTabType::Season:
            m_titleText->SetText(StringReader::GetString(ofSeason));
            break;
        case eQuestTabType::Daily:
            m_titleText->SetText(StringReader::GetString(ofToday));
            break;
        default:
            break;
    }
    for (UIQuestTabDisplay* tab : m_tabs)
        if (tab->Index == m_nowQuestTabType) tab->SetToggleOn();
    m_scroll.Show(std::move(quests));
    SEplayer->PlaySE();
}

/// The list makes room for the points of the day.
void UIQuest::ShowDaily() {
    // The height drops by 490 - 405 = 85, which equals DAILY_TOP_GAP, the distance the view is
    // shifted by. These numbers have to change together.
    constexpr float height = 490, heightBelowBar = 405;
    const bool isDaily = m_nowQuestTabType == eQuestTabType::Daily;
    UIRect& view = *m_questScrollRectTransform;
    view.SetSize({view.Size().x, isDaily ? heightBelowBar : height});
    view.SetAnchoredPosition({0, isDaily ? -DAILY_TOP_GAP : 0});
    m_dailyProgressDisplay->object->SetActive(isDaily);
    ShowTime();
    if (isDaily) UpdateDaily();
}

void UIQuest::UpdateDaily() {
    m_dailyProgressDisplay->Display();
    m_dailyProgressDisplay->UpdateDailyReward();
}

void UIQuest::ShowQuest(UIQuestScrollItemDisplay& row, const QuestData& quest) {
    // The handler is set with each filling, so a row is ready for clicks whichever quest it shows.
    row.clicked = {this, &UIQuest::OnQuestScrollItemClicked};
    row.Display(quest);
}

void UIQuest::OnQuestScrollItemClicked(const QuestData& quest) {
    Close();
    PlayerGuideManager::GuideToQuest(quest);
}

// Rewards

void UIQuest::HandleQuestCompleted(const OnQuestCompleted& answer) {
    // An answer without a quest has no reward to fly.
    if (answer.PKeyQuest == 0) return;
    QuestService::FlyQuestReward(answer.PKeyQuest, object->transform.Position());
}

void UIQuest::HandleDailyReward(const OnQuestDailyRewardReceived& received) {
    m_dailyProgressDisplay->Display();
    // The flag's number serves as the position of the box. RewardOf gives 0 if there is no such
    // box or no row for the level, and then no reward window opens.
    const std::int32_t reward = UIQuestDailyProgressDisplay::RewardOf(received.flagId);
    if (reward >= 1) UIQuantityReward::ShowRewards(RewardService::GetRewards(reward, false, false));
}
