/*
 * Holds delayed and repeated calls by number and makes those that are due on `Run()`. A
 * `DelayedCall` is just that number, so a handle to a finished call finds nothing and does no
 * harm.
 */
#include "engine/core/time/Timers.h"

#include <algorithm>
#include <map>
#include <optional>
#include <vector>

#include "engine/core/life/Guarded.h"
#include "engine/core/time/Clock.h"

namespace {

struct Waiting {
    double due;
    int frame;  // that asked
    Callback<void()> call;
    std::optional<float> every{};
};

std::map<std::uint64_t, Waiting>& calls = *new std::map<std::uint64_t, Waiting>;  // by number
std::uint64_t lastCall = 0;

}  // namespace

DelayedCall CallLater(Callback<void()> call, float seconds) {
    DelayedCall delayed;
    delayed._number = ++lastCall;
    calls.emplace(lastCall, Waiting{Clock::Now() + seconds, Clock::Frame(), std::move(call)});
    return delayed;
}

DelayedCall CallEvery(Callback<void()> call, float seconds) {
    const DelayedCall repeated = CallLater(call, seconds);
    calls.at(repeated._number).every = seconds;
    // Made after it is entered, and unguarded: an exception goes to whoever asked.
    call();
    return repeated;
}

bool DelayedCall::IsPending() const {
    const auto found = calls.find(_number);
    return found != calls.end() && found->second.call;
}

void DelayedCall::Cancel() {
    const auto cancelled = calls.extract(_number);  // what it holds may come back here as it goes
}

void Timers::Run() {
    // Gathered before any call is made, so calls may add or cancel others freely. Equal times keep
    // the order of asking.
    std::multimap<double, std::uint64_t> due;
    for (const auto& [number, waiting] : calls)
        if (waiting.due <= Clock::Now() && waiting.frame != Clock::Frame()) due.emplace(waiting.due, number);
    for (const auto& [time, number] : due) {
        const auto found = calls.find(number);
        if (found == calls.end()) continue;
        Waiting& waiting = found->second;
        const Callback<void()> call = waiting.call;  // it may cancel itself, or ask again
        if (waiting.every && call)
            waiting.due = std::max(waiting.due + *waiting.every, Clock::Now());
        else
            calls.extract(found);
        Guarded("delayed call", nullptr, [&] { call(); });
    }
}
