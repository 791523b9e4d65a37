/*
 * Runs the countdown of its base class on the text's own object, so that a later `Show` or `Stop`
 * finds it there.
 */
#include "session/clock/Countdown.h"

#include "engine/ui/graphics/Text.h"

COMPONENT(Countdown);

void Countdown::Show(Text* text, std::uint64_t endMSecTime, const Callback<void()>& onEnd,
                     std::int32_t finished) {
    if (!text) return;
    auto& timer = *text->object->GetOrAdd<Countdown>();
    // Otherwise the listener of the replaced countdown would be told of the new end.
    timer.onTimeOutOneTimeEvent.Clear();
    timer.setData(endMSecTime, text, 0, finished, onEnd);
}

void Countdown::Stop(Text* text) {
    if (auto* timer = text ? text->object->Get<Countdown>() : nullptr) timer->SetOn(false);
}
