#pragma once

#include "session/clock/TradeStationTimerCtrl.h"

/// A text that shows the time until something ends. One call on the text is all:
///
///     Countdown::Show(_restTime, endTime, {this, &UIOrder::AskForNext});
///
/// It goes on when the text has been hidden for a while; what ended meanwhile is told when it is shown again.
class Countdown : public TradeStationTimerCtrl {
public:
    /// In place of the text's countdown so far. `endMSecTime` is server time in milliseconds; `finished`
    /// stands there in the end. `onEnd` is called once, at once when the time is over already.
    static void Show(Text* text, std::uint64_t endMSecTime, const Callback<void()>& onEnd = {},
                     std::int32_t finished = 0);
    /// The text shows something else from now on.
    static void Stop(Text* text);

protected:
    void Disabled() override {}
};
