#pragma once

#include <deque>
#include <mutex>

#include "engine/core/Component.h"
#include "engine/core/life/Callback.h"
#include "engine/core/time/Routine.h"

namespace JUX {

/// Two are equal when they call the same operation of the same owner.
using Runnable = Callback<void()>;

/// Brings the SDK's work to the frame thread, a piece each frame. The game derives its own lasting component
/// from it and names that in the configuration.
class JUXQuenbyBehaviour : public Component {
public:
    /// Runs it in a later frame; each frame runs one. From any thread, provided that the runnable was made on
    /// the frame thread and is moved here.
    virtual void AddRunnable(Runnable runnable);
    /// Takes the first equal one off the queue.
    virtual void RemoveRunnable(const Runnable& runnable);

    /// Runs it after so many seconds. Each frame looks at one waiting task, so among many it may come late.
    virtual void AddTimerTask(Runnable runnable, float delay);
    virtual void RemoveTimerTask(const Runnable& runnable);

protected:
    void Start() override;
    void Update() override;

private:
    struct TimerTask {
        double nextExecutionTime = 0;
        Runnable runnable;
    };

    void RunNextRunnable();
    void CheckNextTimerTask();

    std::mutex _lock;  // of the runnables: the SDK's only way in from other threads
    std::deque<Runnable> _runnables;
    std::deque<TimerTask> _timerTasks;
};

/// What runs tasks and routines for the rest of the SDK.
using ITaskManager = JUXQuenbyBehaviour;

}  // namespace JUX
