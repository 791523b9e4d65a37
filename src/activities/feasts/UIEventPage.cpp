/*
 * Does what the activity pages have in common. Show keeps the row, fills in subtitle, banner and
 * dates, and asks the server for the player's state; the answer leads to the derived page's
 * SetPageInfo, provided it is for this activity and State() is not null. A repeating call renews
 * the remaining time while the page is shown.
 */
#include "activities/feasts/UIEventPage.h"

#include <fmt/chrono.h>

#include "activities/feasts/UIEvent.h"
#include "data/StringReader.h"
#include "engine/core/time/Timers.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "events/ActivityEvents.h"
#include "events/QuestEvents.h"
#include "player/activities/ActivityRequests.h"
#include "player/activities/ActivityTimes.h"
#include "player/activities/PlayerActivity.h"
#include "session/TimeComponent.h"
#include "session/clock/ServerClock.h"
#include "session/clock/TimeConvert.h"
#include "ui/UIManager.h"
#include "ui/look/IconManager.h"

void UIEventPage::Bind(Binder& bind) {
    BIND_FIELDS(bind, TxtSubTitle, TxtDateTime, TxtRemainTime, ImgBanner, GoRemainTime);
}

void UIEventPage::Show(const ActivityList& activity) {
    // The row has to be stored first, since SetInfo and SetRemainTime read it without a check.
    data = activity;
    object->SetActive(true);
    SetInfo();
    ZORProtocol::Q_PlayerActivityData(activity.Pkey);
}

void UIEventPage::Close() {
    // Deactivated before the row is dropped, because what runs while the page is shown may still
    // read it.
    object->SetActive(false);
    data.reset();
}

void UIEventPage::Shown() {
    ZOREvent::Register<OnGetActivityPlayerData>(
        WhileShown(), [this](const auto& event) { Event_OnGetActivityPlayerData(event); });
}

void UIEventPage::ShowSubTitle(bool show) {
    TxtSubTitle->object->SetActive(show);
}

void UIEventPage::Event_OnGetActivityPlayerData(const OnGetActivityPlayerData& event) {
    if (data && event.activityListKey == data->Pkey && State()) SetPageInfo();
}

const PlayerActivityItemData* UIEventPage::State() const {
    const auto* known = data ? PlayerData::Of<PlayerActivity>().GetPlayerActivitData(data->Pkey) : nullptr;
    // An entry whose finish isn't set counts as not known yet, so derived pages get null for it.
    return known && known->finish ? known : nullptr;
}

void UIEventPage::Guide(const ActivityCondition& step) {
    UIManager::CloseUI<UIEvent>();
    ZOREvent::Raise(
        RequestGuidePlayer{step.GuideType, step.GuideParam01, step.GuideParam02, step.GuideParam03});
}

// When it is

static std::string DateText(std::int64_t seconds) {
    return fmt::format("{:%Y/%m/%d %H:%M:%S}", TimeConvert::SecondsToUtcTime(seconds));
}

void UIEventPage::SetInfo() {
    TxtSubTitle->SetText(StringReader::GetString(data->SubTitle));
    IconManager::GetRawImageIcon(ImgBanner, data->Banner._String());
    const ActivityTimes times(*data);
    GoRemainTime->SetActive(!times.isPermanent);
    TxtDateTime->object->SetActive(!times.isPermanent);
    // A permanent activity needs neither dates nor the repeating call.
    if (times.isPermanent) return;
    TxtDateTime->SetText(
        fmt::format("{} {} ~ {}", ServerClock::Zone(), DateText(times.start), DateText(times.end)));
    constexpr float often = 0.2f;
    CallEvery({WhileShown(), [this] { SetRemainTime(); }}, often);
}

void UIEventPage::SetRemainTime() {
    constexpr std::int32_t notYet = 1900171, isOver = 1811439;
    const ActivityTimes times(*data);
    const auto now = static_cast<std::int64_t>(TimeComponent::GetServerTimestamp());
    // The start belongs to the running time and the end doesn't. With end 1000 and now 940 the
    // countdown gets 60 * 1000 = 60000 milliseconds; at 1000 it is over. The difference is
    // positive in that branch, so the unsigned cast can't wrap.
    TxtRemainTime->SetText(now < times.start ? StringReader::GetString(notYet)
                           : now < times.end ? StringReader::GetCountDownTimeMilliseconds(
                                                   static_cast<std::uint64_t>(times.end - now) * 1000)
                                             : StringReader::GetString(isOver));
}
