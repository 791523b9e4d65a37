/*
 * Fills the tabs from the activities that are open and keeps at most one page shown. RegisterEvent
 * asks the server for the list; each OnGetActivityData rebuilds the tabs, and choosing one comes
 * back through SwitchPage, which closes the old page and shows the one for the activity's type.
 * curActivityList can be set while lastPage is null, so the two are checked separately.
 */
#include "activities/feasts/UIEvent.h"

#include <algorithm>

#include "activities/feasts/UIEventPage.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Text.h"
#include "events/ActivityEvents.h"
#include "player/PlayerProfile.h"
#include "player/activities/ActivityRequests.h"
#include "player/activities/PlayerActivity.h"
#include "tutorial/UIImageTutorial.h"
#include "ui/UIManager.h"

COMPONENT(UIEvent);

void UIEvent::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, GoTabItem, GoHelpInfo, TxtHelpInfo, PageList);
    BIND_HANDLERS(bind, OnBtnClick_ShowHelpInfo, OnBtnClick_CloseHelpInfo);
}

void UIEvent::RegisterEvent() {
    Listen<OnGetActivityData>(&UIEvent::InitTabList);
    ZORProtocol::Q_QueryActivity();
}

void UIEvent::UnregisterEvent() {
    // Help goes first: closing it gives the subtitle back to lastPage, which ClosePage sets to
    // null.
    OnBtnClick_CloseHelpInfo();
    ClosePage();
    GoTabItem.fill(std::vector<int>(), [](UIEventTabItem&, int) {});
}

/// Those that the player is old enough for, in the table's order.
static std::vector<ActivityList> ShownActivities() {
    const std::int32_t level = OwnLevel();
    std::vector<ActivityList> rows;
    for (const PlayerActivityItemData& activity : PlayerData::Of<PlayerActivity>().Activities()) {
        if (!activity.open) continue;
        const auto row = GameDataManager::GetData<ActivityList>(activity.key, Key::Any);
        if (!row) Log::Error("本地活动配置有误");
        if (row && level >= row->StartLv) rows.push_back(*row);
    }
    // Stable, so rows with equal Order keep the sequence in which PlayerActivity lists them.
    std::ranges::stable_sort(rows, {}, &ActivityList::Order);
    return rows;
}

/// Each time that the list comes. The chosen one stays, or else it is the first.
void UIEvent::InitTabList() {
    const auto rows = ShownActivities();
    const std::int32_t chosen = curActivityList ? curActivityList->Pkey : 0;
    const bool isThere = std::ranges::find(rows, chosen, &ActivityList::Pkey) != rows.end();
    if (!isThere) ClosePage();
    UIEventTabItem* on = nullptr;
    GoTabItem.fill(rows, [&](UIEventTabItem& tab, const ActivityList& row) {
        tab.SetInfo(this, row);
        // If the old choice is still listed, its tab is picked; otherwise !on holds for the first
        // row alone.
        if (isThere ? row.Pkey == chosen : !on) on = &tab;
    });
    if (!on) return;
    on->Choose();
    // For an unchanged choice SwitchPage returns early, so the page is told here to draw the new
    // state.
    if (isThere && lastPage) lastPage->Event_OnGetActivityPlayerData({chosen});
}

// Pages

void UIEvent::ClosePage() {
    if (lastPage) lastPage->Close();
    lastPage = nullptr;
    curActivityList.reset();
}

void UIEvent::SwitchPage(std::int32_t activityKey) {
    if (curActivityList && curActivityList->Pkey == activityKey) return;
    OnBtnClick_CloseHelpInfo();
    ClosePage();
    curActivityList = GameDataManager::GetData<ActivityList>(activityKey, Key::Any);
    if (!curActivityList) return;
    // Types count from 1 and PageList from 0: type 1 takes PageList[0]. With three pages, type 4
    // gives place 3, which is logged, and no page is shown.
    const std::int32_t place = curActivityList->Type - 1;
    if (place < 0 || place >= std::ssize(PageList))
        return Log::Error("There is no page of type {} for the activity {}", curActivityList->Type,
                          activityKey);
    lastPage = PageList[static_cast<std::size_t>(place)];
    lastPage->Show(*curActivityList);
}

// Help

void UIEvent::OnBtnClick_ShowHelpInfo() {
    enum { Words = 1, Pictures };
    if (!curActivityList) return;
    if (curActivityList->InfoType == Words) {
        GoHelpInfo->SetActive(true);
        TxtHelpInfo->SetText(StringReader::GetString(curActivityList->InfoType1Value));
        // The subtitle stays hidden while the words are up; OnBtnClick_CloseHelpInfo shows it
        // again.
        if (lastPage) lastPage->ShowSubTitle(false);
    } else if (curActivityList->InfoType == Pictures) {
        UIManager::OpenUI<UIImageTutorial>(curActivityList->InfoType2Value._String(), 0.0f);
    }
}

void UIEvent::OnBtnClick_CloseHelpInfo() {
    GoHelpInfo->SetActive(false);
    if (lastPage) lastPage->ShowSubTitle(true);
}
