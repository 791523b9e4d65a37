/*
 * Runs work in steps over several frames. Begin files it under a new number and posts Continue,
 * which steps it at most once a frame and posts itself again until the step gives 1; then the work
 * is removed and reports. A Loading finds its work by that number, so Drop is a mere erase: a
 * Continue still on its way finds nothing, and nothing is reported.
 */
#include "engine/assets/Work.h"

#include <unordered_map>

#include "engine/core/life/Guarded.h"
#include "engine/core/time/Arrivals.h"
#include "engine/core/time/Clock.h"

namespace Assets {
namespace {

struct Running {
    std::shared_ptr<Work> work;
    int frame;  // of its last step
    float done = 0;
};

auto& running = *new std::unordered_map<std::uint64_t, Running>;  // by number
std::uint64_t last = 0;

void Continue(std::uint64_t number) {
    const auto found = running.find(number);
    if (found == running.end()) return;  // dropped
    const auto again = [number] { Arrivals::Post([number] { Continue(number); }); };
    // Asked earlier in this frame, by a key or a touch: not before the next.
    if (found->second.frame == Clock::Frame()) return again();

    const std::shared_ptr<Work> work = found->second.work;  // the step may drop it or begin others
    // Stays 1 when the step throws, so the work ends and still reports.
    float done = 1;
    Guarded("loading", nullptr, [&] { done = work->Step(); });
    // Looked up again: the step may have dropped the work, or begun others and so made `found`
    // invalid.
    const auto now = running.find(number);
    if (now == running.end()) return;
    if (done < 1) {
        now->second.done = done;
        now->second.frame = Clock::Frame();
        return again();
    }
    running.erase(now);
    Guarded("loaded", nullptr, [&] { work->Report(); });
}

struct Call : Work {
    explicit Call(std::function<void()> call) : call(std::move(call)) {}
    float Step() override { return 1; }
    void Report() override { call(); }
    std::function<void()> call;
};

}  // namespace

Loading Begin(std::unique_ptr<Work> work) {
    const std::uint64_t number = ++last;
    running.emplace(number, Running{std::move(work), Clock::Frame()});
    Arrivals::Post([number] { Continue(number); });
    Loading loading;
    loading.number = number;
    return loading;
}

Loading AnswerLater(std::function<void()> call) {
    return Begin(std::make_unique<Call>(std::move(call)));
}

float Loading::Done() const {
    const auto found = running.find(number);
    if (found != running.end()) return found->second.done;
    // Begin counts from 1, so 0 stands for no work; another number not found is finished or
    // dropped.
    return number ? 1.0f : 0.0f;
}

bool Loading::IsRunning() const {
    return running.contains(number);
}

void Loading::Drop() {
    running.erase(number);
}

bool IsBusy() {
    return !running.empty();
}

}  // namespace Assets
