/*
 * Lists the steps of an activity in a scroll whose rows are filled through OnItemUpdated. Created
 * hooks up that callback with no rows, SetPageInfo sets the count once the player's state is
 * known, and an updated condition refreshes just its own row.
 */
#include "activities/feasts/UIEventPageStep.h"

#include "activities/feasts/UIEventPageStepItem.h"
#include "events/ActivityEvents.h"
#include "events/ZOREvent.h"
#include "player/activities/PlayerActivity.h"
#include "ui/lists/InfiniteScrollBase.h"

COMPONENT(UIEventPageStep);

void UIEventPageStep::Bind(Binder& bind) {
    UIEventPage::Bind(bind);
    BIND_FIELDS(bind, Scroll, GoStepItem);
}

void UIEventPageStep::Created() {
    Scroll->Initial({this, &UIEventPageStep::OnItemUpdated}, 0, GoStepItem);
}

void UIEventPageStep::Shown() {
    UIEventPage::Shown();
    ZOREvent::Register<OnUpdateActivityConditionData>(
        WhileShown(), [this](const auto& event) { Event_OnUpdateActivityConditionData(event); });
}

void UIEventPageStep::SetPageInfo() {
    Scroll->SetContentSize(static_cast<int>(State()->conditionList.size()));
    Scroll->ResetToBegining();
}

void UIEventPageStep::OnItemUpdated(int index, Object& row) {
    const PlayerActivityItemData* state = State();
    // Without a state, or with an index outside the list, the row is hidden rather than filled.
    const bool isThere = state && index >= 0 && index < std::ssize(state->conditionList);
    row.SetActive(isThere);
    if (isThere) row.Get<UIEventPageStepItem>()->SetInfo(*state, static_cast<std::size_t>(index));
}

void UIEventPageStep::Event_OnUpdateActivityConditionData(const OnUpdateActivityConditionData& event) {
    if (event.activityListKey != Data().Pkey) return;
    Object* row = Scroll->CheckAndGetIndexObj(event.conditionIdx);
    // PlayReward reads the row's stored step unchecked, so a row that is absent or hidden is
    // passed over. OnItemUpdated reads the current state whenever it fills a row later.
    if (!row || !row->IsShownItself()) return;
    row->Get<UIEventPageStepItem>()->PlayReward();
    OnItemUpdated(event.conditionIdx, *row);
}
