#pragma once

#include <cstdint>
#include <functional>

#include "engine/core/life/Callback.h"

/// Names a call that is to come, or all those that `CallEvery` makes.
class DelayedCall {
public:
    bool IsPending() const;
    void Cancel();

private:
    friend DelayedCall CallLater(Callback<void()> call, float seconds);
    friend DelayedCall CallEvery(Callback<void()> call, float seconds);
    std::uint64_t _number = 0;
};

/// Calls after so many seconds of game time, never in the frame that asked. Ends with its owner.
DelayedCall CallLater(Callback<void()> call, float seconds);

template <class Owner, class Function>
DelayedCall CallLater(Owner* owner, float seconds, Function function) {
    return CallLater(Callback<void()>(owner, std::move(function)), seconds);
}

/// Calls at once, then again whenever so many seconds have passed. Ends with its owner; for what a window
/// shows that is the showing:
///
///     CallEvery({WhileShown(), [this] { ShowTimes(); }}, 1);
DelayedCall CallEvery(Callback<void()> call, float seconds);

namespace Timers {
/// Makes the calls whose time has come, the earliest first.
void Run();
}  // namespace Timers
