/*
 * Both classes send their first wait through the task manager's queue, so the time counts from the
 * frame that runs it, not from the call to Schedule.
 */
#include "sdk/core/foundation/Scheduler.h"

#include "engine/core/time/Timers.h"

namespace JUX {

void Delayer::Schedule(Runnable task, int delay) {
    if (_isScheduling) return;
    _isScheduling = true;
    _task = std::move(task);
    _taskManager->AddRunnable({this, [=, this] {
                                   CallLater({this, &Delayer::Finish}, static_cast<float>(delay));
                               }});
}

void Delayer::Finish() {
    const Ref<Delayer> self = this;  // the task may destroy it
    // The copy keeps the task alive while it runs, even if it destroys its owner.
    const Runnable task = _task;
    if (!_isCanceled) task();
    if (self) _isScheduling = false;
}

void Timer::Schedule(Runnable task, int period) {
    if (_isScheduling) return;
    _isScheduling = true;
    _task = std::move(task);
    _period = period;
    _taskManager->AddRunnable({this, &Timer::Wait});
    const Runnable now = _task;  // it may destroy this timer
    now();
}

void Timer::Wait() {
    CallLater({this, &Timer::Tick}, static_cast<float>(_period));
}

void Timer::Tick() {
    if (_isCanceled) return;
    // The next wait is set before the task runs, as the task may destroy this timer.
    Wait();
    const Runnable task = _task;
    task();
}

}  // namespace JUX
