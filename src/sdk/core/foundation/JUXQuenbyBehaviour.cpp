/*
 * Each frame looks at one timer task and then runs at most one queued runnable. The mutex guards
 * the runnables alone, so timer tasks have to stay on the frame thread. Both kinds leave their
 * queue before they are called, so what they call may add or remove entries.
 */
#include "sdk/core/foundation/JUXQuenbyBehaviour.h"

#include <algorithm>
#include <optional>
#include <string_view>
#include <utility>

#include "engine/core/time/Clock.h"
#include "sdk/core/foundation/UniformLogger.h"

namespace JUX {
namespace {

void Log(std::string_view line) {
    UniformLogger::Info("JUXQuenbyBehaviour", line);
}

template <class T>
std::optional<T> TakeFirst(std::deque<T>& queue) {
    if (queue.empty()) return std::nullopt;
    std::optional<T> first(std::move(queue.front()));
    queue.pop_front();
    return first;
}

}  // namespace

void JUXQuenbyBehaviour::AddRunnable(Runnable runnable) {
    Log("AddRunnable");
    const std::lock_guard lock(_lock);
    _runnables.push_back(std::move(runnable));
}

void JUXQuenbyBehaviour::RemoveRunnable(const Runnable& runnable) {
    Log("RemoveRunnable");
    const std::lock_guard lock(_lock);
    // One that was added twice stays queued once.
    const auto found = std::find(_runnables.begin(), _runnables.end(), runnable);
    if (found != _runnables.end()) _runnables.erase(found);
}

void JUXQuenbyBehaviour::AddTimerTask(Runnable runnable, float delay) {
    Log("addTimerTask");
    // The queue is in order of arrival, not of due time.
    _timerTasks.push_back({Clock::Now() + delay, std::move(runnable)});
}

void JUXQuenbyBehaviour::RemoveTimerTask(const Runnable& runnable) {
    const auto found = std::find_if(_timerTasks.begin(), _timerTasks.end(),
                                    [&](const TimerTask& task) { return task.runnable == runnable; });
    if (found != _timerTasks.end()) _timerTasks.erase(found);
}

void JUXQuenbyBehaviour::Start() {
    Log("JUXQuenbyBehaviour Start");
}

void JUXQuenbyBehaviour::Update() {
    CheckNextTimerTask();
    RunNextRunnable();
}

void JUXQuenbyBehaviour::RunNextRunnable() {
    std::unique_lock lock(_lock);
    const auto runnable = TakeFirst(_runnables);
    // Unlocked before the call: a runnable that adds another would otherwise lock the same mutex
    // again and hang.
    lock.unlock();
    if (!runnable || !*runnable) return;
    Log("null != action");
    (*runnable)();
}

void JUXQuenbyBehaviour::CheckNextTimerTask() {
    auto task = TakeFirst(_timerTasks);
    if (!task) return;
    Log("null != timerTask");
    // A task that isn't due goes to the back, so the next frame looks at another. With three
    // waiting, each gets its turn every third frame.
    if (task->nextExecutionTime >= Clock::Now()) return _timerTasks.push_back(std::move(*task));
    Log("timerTask.Runnable?.Invoke()");
    task->runnable();
}

}  // namespace JUX
