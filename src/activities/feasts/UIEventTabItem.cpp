/*
 * Shows one activity's tab with its title, at most one tag, and a badge driven by a callback
 * registered under the activity's key. Switching the toggle on marks the activity as seen and has
 * the window switch to its page. The callback is added when the tab is enabled and removed when it
 * is disabled; SetInfo moves it to the new key.
 */
#include "activities/feasts/UIEventTabItem.h"

#include "activities/feasts/UIEvent.h"
#include "data/StringReader.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Text.h"
#include "player/activities/PlayerActivity.h"
#include "ui/badges/RedPointKinds.h"

COMPONENT(UIEventTabItem);

void UIEventTabItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, TxtEventNameActive, TxtEventNameInActive, GoTagNew, GoTagHot, GoTagNext, GoRedPoint,
                Tgl);
    BIND_HANDLERS(bind, OnValueChange);
}

void UIEventTabItem::SetInfo(UIEvent* window, const ActivityList& activity) {
    enum { New = 1, Hot };
    // Has to come before data is overwritten: removal goes by the old key, and the callback would
    // otherwise stay registered under it.
    RemoveRedPointEvent();
    ctrl = window;
    data = activity;
    const std::string title = StringReader::GetString(activity.Title);
    TxtEventNameActive->SetText(title);
    TxtEventNameInActive->SetText(title);
    const auto* state = PlayerData::Of<PlayerActivity>().GetPlayerActivitData(activity.Pkey);
    // Standby puts the next tag in place of new and hot. Without a known state the activity's own
    // Tip decides.
    const bool isNext = state && state->stage == Protocol::eActivityStage::Standby;
    GoTagNew->SetActive(!isNext && activity.Tip == New);
    GoTagHot->SetActive(!isNext && activity.Tip == Hot);
    GoTagNext->SetActive(isNext);
    // An inactive tab is left out here, since Enabled adds the callback later.
    if (IsActive()) AddRedPointEvent();
}

void UIEventTabItem::Choose() {
    Tgl->SetValueQuietly(true);
    // The toggle was set quietly, so its handler is called by hand. This also runs when the toggle
    // was already on.
    OnValueChange(true);
}

void UIEventTabItem::OnValueChange(bool value) {
    if (!value || !data || !ctrl) return;
    PlayerData::Of<PlayerActivity>().See(data->Pkey);
    ctrl->SwitchPage(data->Pkey);
}

// Its badge

void UIEventTabItem::AddRedPointEvent() {
    if (data) RedPointActivityTab::AddItemCallBack(data->Pkey, {this, &UIEventTabItem::UpdateRedPoint}, true);
}
void UIEventTabItem::RemoveRedPointEvent() {
    if (data) RedPointActivityTab::RemoveItemCallBack(data->Pkey, {this, &UIEventTabItem::UpdateRedPoint});
}
void UIEventTabItem::UpdateRedPoint(RedPointResults) {
    GoRedPoint->SetActive(RedPointActivityTab::GetStatusForCall(data->Pkey));
}
