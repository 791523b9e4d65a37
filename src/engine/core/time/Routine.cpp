/*
 * Keeps started routines in a table by number and resumes each when its wait is over.
 * `StartRoutine()` runs one up to its first wait. A `co_await` on a wait stores that wait and the
 * innermost coroutine in the `Run`, where `RunWaited()` or `RunEndOfFrame()` finds them later. A
 * routine awaited by another shares the `Run` of the outer one. While a `Run` is being resumed,
 * `Remove()` only marks it, because its coroutine is still on the stack; the code that resumed it
 * erases it afterwards.
 */
#include "engine/core/time/Routine.h"

#include <map>
#include <memory>
#include <vector>

#include "engine/core/life/Guarded.h"
#include "engine/core/time/Clock.h"

/// One started routine with all that it awaits inside.
struct Routines::Run {
    Routine::Handle top;
    Routine::Handle current;
    Life owner;
    const Tracked* ownerPlace;
    RoutineWait wait;
    double due = 0;
    int frame = 0;  // that began the wait
    bool stopped = false;
    bool resuming = false;

    // The outermost frame holds the `Routine` objects that it awaits, so destroying it destroys
    // the inner frames too.
    ~Run() { top.destroy(); }
};

namespace {

std::map<std::uint64_t, std::unique_ptr<Routines::Run>>& runs =
    *new std::map<std::uint64_t, std::unique_ptr<Routines::Run>>;  // oldest first
std::uint64_t lastRoutine = 0;

void Remove(std::uint64_t number) {
    const auto found = runs.find(number);
    if (found == runs.end()) return;
    if (found->second->resuming) {
        found->second->stopped = true;  // whoever resumed it takes it away
        return;
    }
    const auto ended = runs.extract(found);  // its locals may stop or start others as they go
}

/// Goes on with each routine that waits and that `isOver` picks.
template <class IsOver>
void RunEach(IsOver isOver) {
    // Works from a copy of the numbers, since a resumed routine may start or stop others. Those
    // started meanwhile aren't in it, and those removed are no longer found.
    std::vector<std::uint64_t> numbers;
    for (const auto& [number, run] : runs)
        numbers.push_back(number);
    for (const std::uint64_t number : numbers) {
        const auto found = runs.find(number);
        if (found == runs.end() || found->second->resuming) continue;
        Routines::Run& run = *found->second;
        if (!run.owner.Alive()) {
            Remove(number);
            continue;
        }
        bool over = false;
        run.resuming = true;  // the condition may stop the routine that asks it
        try {
            over = isOver(run);
        } catch (...) {
            LogException("condition of a routine");
            run.stopped = true;
        }
        run.resuming = false;
        // Asked again because the condition itself may have stopped the routine or ended its
        // owner.
        if (over && !run.stopped && run.owner.Alive()) Routines::Resume(run);
        if (run.stopped || run.top.done()) Remove(number);
    }
}

}  // namespace

// Returns when some coroutine of the run suspends on a wait or the outermost one ends. An
// exception that got out of the outermost one is kept in its promise and reported here.
void Routines::Resume(Run& run) {
    run.resuming = true;
    run.current.resume();
    run.resuming = false;
    if (run.top.done() && run.top.promise().exception)
        Guarded("routine", nullptr, [&] { std::rethrow_exception(run.top.promise().exception); });
}

RoutineHandle StartRoutine(const Tracked* owner, Routine routine) {
    if (!owner || !owner->IsAlive()) return {};  // a hidden panel's `WhileShown()` is none
    const std::uint64_t number = ++lastRoutine;
    auto& run = *runs.emplace(number, std::make_unique<Routines::Run>()).first->second;
    // Taking the handle empties `routine`, whose destructor would otherwise destroy the frame that
    // the `Run` now owns.
    run.top = run.current = Routines::Take(routine);
    run.top.promise().run = &run;
    run.owner = owner->GetLife();
    run.ownerPlace = owner;
    Routines::Resume(run);
    if (run.stopped || run.top.done()) Remove(number);
    return {number};
}

void StopRoutines(const Tracked* owner) {
    std::vector<std::uint64_t> numbers;
    // The address alone isn't enough: a new thing may lie where a dead owner lay.
    for (const auto& [number, run] : runs)
        if (run->ownerPlace == owner && run->owner.Alive()) numbers.push_back(number);
    for (const std::uint64_t number : numbers)
        Remove(number);
}

bool RoutineHandle::IsRunning() const {
    const auto found = runs.find(number);
    return found != runs.end() && !found->second->stopped && found->second->owner.Alive();
}

void RoutineHandle::Stop() const {
    Remove(number);
}

void Routines::RunWaited() {
    RunEach([](const Run& run) {
        // A wait never ends in the frame that began it: `Seconds(0)` begun in frame 7 is due at
        // once, yet goes on in frame 8 at the earliest.
        if (run.frame == Clock::Frame()) return false;
        return run.wait.kind == RoutineWait::Kind::Frame ||
               (run.wait.kind == RoutineWait::Kind::Seconds && run.due <= Clock::Now());
    });
}

void Routines::RunEndOfFrame() {
    RunEach([](const Run& run) {
        return run.wait.kind == RoutineWait::Kind::EndOfFrame ||
               (run.wait.kind == RoutineWait::Kind::Until && run.wait.isOver());
    });
}

void Routines::DropEnded() {
    std::vector<std::uint64_t> ended;
    for (const auto& [number, run] : runs)
        if (!run->owner.Alive()) ended.push_back(number);
    for (const std::uint64_t number : ended)
        Remove(number);
}

bool RoutineWait::await_suspend(Routine::Handle waiting) {
    Routines::Run& run = *waiting.promise().run;
    const bool ends = run.stopped || !run.owner.Alive();
    // The condition isn't asked for a routine that is to end. That one suspends below like any
    // other, which returns control to the code that removes it.
    if (kind == Kind::Until && !ends && isOver()) return false;
    run.current = waiting;
    run.due = Clock::Now() + seconds;
    run.frame = Clock::Frame();
    run.wait = std::move(*this);
    return true;
}

std::coroutine_handle<> Routine::await_suspend(Handle outer) {
    // Handing back the inner handle starts it at once. Its end leads back through `outer`, and the
    // shared `run` lets its waits be found.
    _handle.promise().outer = outer;
    _handle.promise().run = outer.promise().run;
    return _handle;
}

void Routine::await_resume() const {
    // Throws the inner routine's exception on into the outer one, which may catch it at its
    // `co_await`.
    if (_handle && _handle.promise().exception) std::rethrow_exception(_handle.promise().exception);
}
