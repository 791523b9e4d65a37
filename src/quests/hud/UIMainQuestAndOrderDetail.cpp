/*
 * Switches between the quest list and the order list, slides both away, and handles taps on
 * quests. The quest list is rebuilt from the player's quests whenever its tab is chosen, and on
 * quest, level and badge events while that tab is on show; the order list looks after itself. A
 * tapped quest is handed in, guided to, or answered with a window where the player can progress.
 * Handing in stores the quest's key before the request goes out, and HandleQuestCompleted compares
 * the answer with it to decide whether rewards fly from here.
 */
#include "quests/hud/UIMainQuestAndOrderDetail.h"

#include <algorithm>
#include <array>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/QuestsRows.h"
#include "engine/input/Input.h"
#include "engine/math/Rotation.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/ScrollView.h"
#include "events/LessonEvents.h"
#include "events/PlayerEvents.h"
#include "events/QuestEvents.h"
#include "player/PlayerData.h"
#include "player/reward/UIQuantityReward.h"
#include "quests/QuestRequests.h"
#include "quests/QuestService.h"
#include "quests/guide/PlayerGuideManager.h"
#include "quests/hud/MainOrderList.h"
#include "quests/orders/window/UIOrder.h"
#include "quests/window/UIQuest.h"
#include "ui/TutorialManager2.h"
#include "ui/UIManager.h"
#include "ui/badges/RedPointKinds.h"

COMPONENT(UIMainQuestAndOrderDetail);

void UIMainQuestAndOrderDetail::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, m_detailObj, HideBGObj, QuestRedPoint, OrderRedPoint, m_questScrollView,
                m_questPrototype, m_orderScrollView, m_questBtnBGFocusImage, m_questBtnBGUnFocusImage,
                m_orderBtnBGFocusImage, m_orderBtnBGUnFocusImage, m_hideObj, m_hideArrowRectTransform);
    BIND_HANDLERS(bind, OnDetailObjAvtiveBtnClicked, OnQuestDetailBtnClicked, OnOrderDetailBtnClicked);
}

void UIMainQuestAndOrderDetail::Init() {
    _instance = this;
    DisplayDetail();
    HideBGObj->SetActive(false);
    MainOrderList::updateOrderRedPoint();
    using enum MainUIType;
    RedPointMainUI::AddItemCallBack(Quest, {this, &UIMainQuestAndOrderDetail::cbQuestProcess}, true);
    RedPointMainUI::AddItemCallBack(Order, {this, &UIMainQuestAndOrderDetail::cbOrderProcess}, true);
}

void UIMainQuestAndOrderDetail::RegisterEvent() {
    // These two put the list back to its starting place, while a completed quest or a badge change
    // leaves the scroll place alone.
    Listen<RequestQuestRefresh, OnLevelChanged>(&UIMainQuestAndOrderDetail::HandleQuestRefresh);
    Listen(&UIMainQuestAndOrderDetail::HandleQuestCompleted);
    Listen<RequestQuestDetail>(&UIMainQuestAndOrderDetail::ForceShowQuestDetail);
}

void UIMainQuestAndOrderDetail::cbQuestProcess(RedPointResults results) {
    QuestRedPoint->SetActive(results[RedPointSlot::Shown] != 0);
    // The rows read their own red points only when displayed, so a change of the badge has to
    // redraw them.
    CheckResetQuests(false);
}

void UIMainQuestAndOrderDetail::cbOrderProcess(RedPointResults results) {
    OrderRedPoint->SetActive(results[RedPointSlot::Shown] != 0);
}

// Tabs: a tap on the one that is chosen opens its window

void UIMainQuestAndOrderDetail::OnQuestDetailBtnClicked() {
    if (m_nowShowDetail == eDetail::Quest) return UIManager::OpenUI<UIQuest>();
    m_nowShowDetail = eDetail::Quest;
    DisplayDetail();
}

void UIMainQuestAndOrderDetail::OnOrderDetailBtnClicked() {
    if (m_nowShowDetail == eDetail::Order) return UIManager::OpenUI<UIOrder>();
    m_nowShowDetail = eDetail::Order;
    DisplayDetail();
}

void UIMainQuestAndOrderDetail::DisplayDetail() {
    const bool isOrder = m_nowShowDetail == eDetail::Order;
    m_questScrollView->object->SetActive(!isOrder);
    m_orderScrollView->object->SetActive(isOrder);
    m_questBtnBGFocusImage->SetActive(!isOrder);
    m_questBtnBGUnFocusImage->SetActive(isOrder);
    m_orderBtnBGFocusImage->SetActive(isOrder);
    m_orderBtnBGUnFocusImage->SetActive(!isOrder);
    // Quest refreshes are skipped while the orders are on show, so the list is brought up to date
    // when its tab returns.
    if (!isOrder) DisplayQuestScrollItems(true);
}

// Sliding

void UIMainQuestAndOrderDetail::OnDetailObjAvtiveBtnClicked() {
    // The new state is the opposite of the present one, so it must be read before SetActive
    // changes it. Panel, background, handle and arrow all follow this one value.
    const bool isShown = !IsDisplayDetail();
    m_detailObj->SetActive(isShown);
    HideBGObj->SetActive(!isShown);
    m_hideObj->SetAnchoredPosition({isShown ? 217.5f : 0, 30});
    m_hideArrowRectTransform->object->transform.SetLocalRotation(
        Rotation::FromEuler({0, isShown ? 0 : 180, 0}));
}

void UIMainQuestAndOrderDetail::ForceDisplayDetail() {
    if (!IsDisplayDetail()) OnDetailObjAvtiveBtnClicked();
}

void UIMainQuestAndOrderDetail::ForceShowQuestDetail() {
    ForceDisplayDetail();
    // The check is needed: with the quest tab already chosen, the click handler would open the
    // quest window instead.
    if (m_nowShowDetail == eDetail::Order) OnQuestDetailBtnClicked();
}

// Quests

/// By what they belong to; of each kind those first that are complete, then the one that changed last.
std::vector<QuestDataForUIMain> UIMainQuestAndOrderDetail::GetSortQuests() {
    using enum eQuestDataType;
    constexpr std::int32_t flagOfSeason = 154;
    // Season has to stay last, since a closed season is left out by taking only the first two.
    constexpr std::array types{Main, Branch, Season};
    const auto& quests = PlayerData::Of<PlayerQuests>();
    const std::int32_t season = GameDataManager::GetVariableInteger(flagOfSeason, 0);
    // The sign is tested before the cast, as a negative number would turn into a huge flag key.
    const bool isSeasonOpen = season > 0 && quests.GetSingleQuestFlag(static_cast<std::uint32_t>(season));
    auto sorted = quests.GetQuestsForUIMain(std::span(types).first(isSeasonOpen ? 3 : 2));
    // False sorts before true, hence the negation puts complete quests first. The sort is stable:
    // within one type, open a, complete b, open c, complete d become b, d, a, c.
    std::ranges::stable_sort(sorted, {}, [](const QuestDataForUIMain& quest) {
        return std::pair(quest.QuestType, !quest.sQuestData.IsComplete());
    });
    // The waiting chapter is added after sorting, so it stands before everything if it can be
    // accepted now, and otherwise after everything.
    if (const auto next = QuestService::GetWaitingChapter())
        sorted.insert(QuestService::CheckAcceptQuest(next->Pkey, Main) ? sorted.begin() : sorted.end(),
                      {{next->Pkey, 0, 1}, Main, StringReader::GetString(next->NameId)});
    return sorted;
}

void UIMainQuestAndOrderDetail::DisplayQuestScrollItems(bool resetPos) {
    // Kept as a member because nowPlayeQuests() gives others the same list that the rows show.
    m_nowPlayeQuests = GetSortQuests();
    m_questPrototype.fill(m_nowPlayeQuests,
                          [this](UIMainQuestScrollItem& row, const QuestDataForUIMain& quest) {
                              row.clicked = {this, &UIMainQuestAndOrderDetail::OnQuestItemClicked};
                              row.Display(quest);
                          });
    if (resetPos) m_questScrollView->SetPlace({0, 1});
}

void UIMainQuestAndOrderDetail::CheckResetQuests(bool resetPos) {
    if (m_nowShowDetail == eDetail::Quest) DisplayQuestScrollItems(resetPos);
}

void UIMainQuestAndOrderDetail::OnQuestItemClicked(const QuestData& quest) {
    const auto row = GameDataManager::GetData<QuestList>(quest.PKeyQuest, Key::Full);
    if (!row) return;
    // What waits for the player's level: here is how to grow, by orders once all of the day is done.
    const auto& quests = PlayerData::Of<PlayerQuests>();
    // A quest that the player has, or could accept now, goes on below; the waiting chapter that
    // can't be accepted yet ends here.
    if (!quests.HasQuest(row->Pkey) && !QuestService::CheckAcceptQuest(row->Pkey, eQuestDataType::Main)) {
        if (quests.GetQuests(eQuestTabType::Daily).empty()) return UIManager::OpenUI<UIOrder>();
        return UIManager::OpenUI<UIQuest>(eQuestTabType::Daily);
    }
    // The row is copied into the callback, so that it doesn't depend on the local one of this
    // call.
    const auto report = [this, row = *row](bool mayReport) {
        if (!mayReport) return;
        m_reportQuestPKey = row.Pkey;
        // Bound to UIManager and holding just the key, so sending needs nothing from this panel
        // once the rewards have been shown.
        const Callback<void()> send(UIManager::instance(),
                                    [key = row.Pkey] { ZORProtocol::Request_Q_QuestReport(key); });
        // Without a reward message the request goes out at once; otherwise it is handed to the
        // reward window as its callback.
        if (row.RewardMessage == 0) return send();
        UIQuantityReward::ShowRewards(RewardService::GetRewards(row.Reward, false, false), send);
    };
    // A complete quest with a ReturnBiology isn't handed in here; the tap guides the player
    // instead.
    if (QuestService::CheckQuestComplete(quest.PKeyQuest) && row->ReturnBiology == 0) {
        Input::EndTaps();  // the next quest moves up
        // A second tap while the report is under way must not send it again.
        if (ZORProtocol::IsReporting(quest.PKeyQuest)) return;
        PlayerQuests::CheckAndCompleteQuest(quest.PKeyQuest, true, false, {this, report});
    } else {
        PlayerGuideManager::GuideToQuest(quest);
    }
    RedPointQuest::SetStatusForCall(quest.PKeyQuest, false);
}

void UIMainQuestAndOrderDetail::HandleQuestCompleted(const OnQuestCompleted& answer) {
    CheckResetQuests(false);  // the next one may have to wait
    // The stored key starts at 0, so an answer with key 0 would match before anything was handed
    // in. If 12 was handed in here and 15 is answered, the list is redrawn but no reward flies.
    if (answer.PKeyQuest == 0 || answer.PKeyQuest != m_reportQuestPKey) return;
    QuestService::FlyQuestReward(answer.PKeyQuest, m_questScrollView->object->transform.Position());
    TutorialManager2::FinishQuest();
}
