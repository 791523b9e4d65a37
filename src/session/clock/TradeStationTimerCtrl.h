#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/core/Component.h"
#include "engine/core/life/Ref.h"
#include "engine/core/life/Signal.h"

class Text;

/// Shows the time until something ends, and says when it does:
///
///     timer->setData(endTime, closesIn, 0, 0, {this, &UIShop::Refresh});
///
/// It stops at the end, and when its object is hidden; then the next `setData` starts it again.
class TradeStationTimerCtrl : public Component {
public:
    /// `endMSecTime` is server time in milliseconds. Before the time stands the text `timeTextFormatPKey`; in
    /// place of no time at all stands `finishStringPkey`, if there is nothing before it. Both may be 0.
    /// `onTimeOutFunc` joins the one-time listeners, once however often it is given.
    void setData(std::uint64_t endMSecTime, Text* timeText, std::int32_t timeTextFormatPKey = 0,
                 std::int32_t finishStringPkey = 0, const Callback<void()>& onTimeOutFunc = {});
    /// The same into another text: what remains to the end, or so many milliseconds.
    void setText(Text* text, std::optional<std::uint64_t> remaining = {}) const;

    /// Twice a second, also at the end.
    Signal<> onUpdateEvent;
    /// When the end is reached; then it is empty.
    Signal<> onTimeOutOneTimeEvent;

    Ref<Text> timeText;
    std::uint64_t endMSecTime = 0;

protected:
    void Created() override;
    void Update() override;
    void Disabled() override { SetOn(false); }

private:
    std::uint64_t Remaining() const;

    std::string _timeTextFormatString;
    std::int32_t _finishStringPkey = 0;
    float _nextUpdateTimer = 0;  // seconds
};
