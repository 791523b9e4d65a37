/*
 * Counts down to a server time: `setData` stores the end and switches the component on, and
 * `Update` rewrites the text until nothing remains. The remaining time is worked out anew from the
 * server's clock at each step, so pauses add no error.
 */
#include "session/clock/TradeStationTimerCtrl.h"

#include <cmath>
#include <utility>

#include "data/StringReader.h"
#include "engine/core/time/Clock.h"
#include "engine/ui/graphics/Text.h"
#include "session/TimeComponent.h"

COMPONENT(TradeStationTimerCtrl);

void TradeStationTimerCtrl::Created() {
    // No end has been set yet, so there is nothing to count.
    if (endMSecTime == 0) SetOn(false);
}

void TradeStationTimerCtrl::setData(std::uint64_t end, Text* text, std::int32_t timeTextFormatPKey,
                                    std::int32_t finishStringPkey, const Callback<void()>& onTimeOutFunc) {
    endMSecTime = end;
    timeText = text;
    _timeTextFormatString = timeTextFormatPKey != 0 ? StringReader::GetString(timeTextFormatPKey) : "";
    _finishStringPkey = finishStringPkey;
    // Removing it first keeps a callback that is given twice from being called twice.
    onTimeOutOneTimeEvent.Remove(onTimeOutFunc);
    if (onTimeOutFunc) onTimeOutOneTimeEvent.Add(onTimeOutFunc);
    _nextUpdateTimer = 0;
    SetOn(true);
    // Shows the time at once; if the end has already passed, the listeners are called before this
    // returns.
    Update();
}

std::uint64_t TradeStationTimerCtrl::Remaining() const {
    const std::uint64_t now = TimeComponent::GetServerTime();
    // The values are unsigned: subtracting past the end would give a huge time.
    return endMSecTime > now ? endMSecTime - now : 0;
}

void TradeStationTimerCtrl::setText(Text* text, std::optional<std::uint64_t> remaining) const {
    if (!text) return;
    const bool hasOwnEnd = _timeTextFormatString.empty() && _finishStringPkey != 0;
    text->SetText(_timeTextFormatString + StringReader::GetCountDownTimeMilliseconds(
                                              remaining ? *remaining : Remaining(),
                                              hasOwnEnd ? _finishStringPkey : StringReader::ready));
}

void TradeStationTimerCtrl::Update() {
    constexpr float UpdateSec = 0.5f;
    _nextUpdateTimer -= Clock::Delta();
    if (_nextUpdateTimer > 0) return;
    // Skips the steps missed in a long frame: at -1.2 it adds 0.5 three times and leaves 0.3.
    _nextUpdateTimer += UpdateSec * (std::floor(-_nextUpdateTimer / UpdateSec) + 1);
    const std::uint64_t remaining = Remaining();
    setText(timeText, remaining);
    if (remaining == 0) {
        SetOn(false);  // first: whoever is told may begin the next time
        // The list is emptied before the calls, so a listener added during them stays for the next
        // end.
        std::exchange(onTimeOutOneTimeEvent, {})();
    }
    onUpdateEvent();
}
