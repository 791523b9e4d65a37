#include "session/clock/NewDay.h"

#include <algorithm>
#include <utility>

#include "common/random/RandomNumberGenerator.h"
#include "engine/core/time/Clock.h"
#include "events/SessionEvents.h"
#include "events/ZOREvent.h"
#include "protocol/Constant.h"
#include "session/TimeComponent.h"
#include "session/clock/TimeConvert.h"

NewDay::NewDay() : timeDleay(static_cast<std::int32_t>(3 + RandomNumberGenerator().Next(7))) {
    ZOREvent::Register<OnConnectionLost>(this, &NewDay::HandleConnectionLost);
    ZOREvent::Register<OnReadyGame>(this, [this] { _isConnected = true; });
}

void NewDay::Look() {
    const auto now = static_cast<std::int64_t>(TimeComponent::GetServerTimestamp());
    if (now == 0) return;
    constexpr std::int64_t hourSeconds = 3600, hoursOfDay = 24;
    const Date date{now / TimeConvert::DayTotalSeconds, (now - timeDleay) / hourSeconds};
    // At the login the clock may move to the account's own time zone: no day begins by that.
    const std::int32_t zone = TimeComponent::GetServerTimeZone();
    if (std::exchange(currentZone, zone) != zone) _seen.currentDay = _today = 0;
    const std::int64_t lastDay = std::exchange(_today, date.currentDay);
    if (lastDay != 0 && lastDay != _today) ZOREvent::Raise(OnDayOver{});
    if (!_isConnected) return;
    const Date before = std::exchange(_seen, date);
    if (before.currentDay == 0) return;
    if (before != date) {
        if (!MayBeUnheard()) _seenBefore = before;
        _lastNews = Clock::Now();
    }
    if (before.currentDay != date.currentDay) ZOREvent::Raise(OnNewDay{});
    // Also those that the device has slept through
    for (std::int64_t begun = std::max(before.currentHour, date.currentHour - hoursOfDay) + 1;
         begun <= date.currentHour; ++begun)
        ZOREvent::Raise(OnHour{static_cast<std::int32_t>(begun % hoursOfDay)});
}

void NewDay::HandleConnectionLost() {
    if (MayBeUnheard()) _seen = _seenBefore;
    _isConnected = false;
}

/// A broken line is noticed only after a while, as on a device that wakes in the morning: what was asked
/// until then has reached nobody.
bool NewDay::MayBeUnheard() const {
    constexpr double noticedAfter = Protocol::Constant::cHeartbeatExpiredTime / 1000;
    return _lastNews > 0 && Clock::Now() - _lastNews <= noticedAfter;
}
