#pragma once

#include "engine/core/life/Callback.h"

/// Locks the screen for as long as it lives (`UIScreenBlock`). When the lock lifts by itself before that, it
/// says so; the listener may destroy it.
class ScreenLock : public Tracked {
public:
    explicit ScreenLock(Callback<void()> lifted = {}, bool noAnimate = false);
    ~ScreenLock() override;
    ScreenLock(const ScreenLock&) = delete;
    ScreenLock& operator=(const ScreenLock&) = delete;

private:
    void OnLifted();

    Callback<void()> _lifted;
    bool _holds = true;
};
