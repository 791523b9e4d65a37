#pragma once

#include "engine/core/life/Ref.h"
#include "sdk/core/foundation/JUXQuenbyBehaviour.h"

namespace JUX {

/// Runs a task once after so many seconds of game time. A new one is ignored while the old one waits.
class Delayer : public Tracked {
public:
    explicit Delayer(Ref<ITaskManager> taskManager) : _taskManager(std::move(taskManager)) {}

    void Schedule(Runnable task, int delay);
    /// For good: later schedules run nothing.
    void Cancel() { _isCanceled = true; }

private:
    void Finish();

    Ref<ITaskManager> _taskManager;
    Runnable _task;
    bool _isScheduling = false;
    bool _isCanceled = false;
};

/// Runs a task at once and then again and again. Serves one schedule in its life.
class Timer : public Tracked {
public:
    explicit Timer(Ref<ITaskManager> taskManager) : _taskManager(std::move(taskManager)) {}

    void Schedule(Runnable task, int period);
    void Cancel() { _isCanceled = true; }

private:
    void Wait();
    void Tick();

    Ref<ITaskManager> _taskManager;
    Runnable _task;
    int _period = 0;
    bool _isScheduling = false;
    bool _isCanceled = false;
};

}  // namespace JUX
