#include "engine/core/time/Timers.h"

#include <map>
#include <vector>

#include "engine/core/life/Guarded.h"
#include "engine/core/time/Clock.h"

namespace {

struct Waiting {
    double due;
    int frame;  // that asked
    Callback<void()> call;
};

std::map<std::uint64_t, Waiting>& calls = *new std::map<std::uint64_t, Waiting>;  // by number
std::uint64_t last = 0;

}  // namespace

DelayedCall CallLater(Callback<void()> call, float seconds) {
    DelayedCall delayed;
    delayed._number = ++last;
    calls.emplace(last, Waiting{Clock::Now() + seconds, Clock::Frame(), std::move(call)});
    return delayed;
}

bool DelayedCall::IsPending() const {
    const auto found = calls.find(_number);
    return found != calls.end() && found->second.call;
}

void DelayedCall::Cancel() {
    const auto cancelled = calls.extract(_number);  // what it holds may come back here as it goes
}

void Timers::Run() {
    std::multimap<double, std::uint64_t> due;
    for (const auto& [number, waiting] : calls)
        if (waiting.due <= Clock::Now() && waiting.frame != Clock::Frame()) due.emplace(waiting.due, number);
    for (const auto& [time, number] : due) {
        const auto waiting = calls.extract(number);  // taken out first: the call may ask again
        if (!waiting.empty()) Guarded("delayed call", nullptr, [&] { waiting.mapped().call(); });
    }
}
