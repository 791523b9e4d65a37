#pragma once

#include <optional>

#include "engine/core/life/Callback.h"

/// Locks the screen for as long as it lives (`UIScreenBlock`). When the lock lifts by itself before that, it
/// says so; the listener may destroy it.
class ScreenLock : public Tracked {
public:
    explicit ScreenLock(Callback<void()> lifted = {}, bool noAnimate = false);
    ~ScreenLock() override;
    ScreenLock(const ScreenLock&) = delete;
    ScreenLock& operator=(const ScreenLock&) = delete;

    bool Holds() const { return _holds; }

private:
    void OnLifted();

    Callback<void()> _lifted;
    bool _holds = true;
};

/// Locks the screen from a question until its answer. Each kind of question has its own:
///
///     DBSetManager::Q_DoForge::Do(DBSetManager::_instance(), forge);
///     AnswerLock<DBSetManager::Q_DoForge>::Begin();
template <class Question>
class AnswerLock {
public:
    static void Begin() {
        if (!Lock() || !Lock()->Holds()) Lock().emplace();
    }
    /// False when the lock has lifted before: by now the player does something else, which an answer so late
    /// mustn't disturb.
    static bool End() {
        const bool isInTime = !Lock() || Lock()->Holds();
        Lock().reset();
        return isInTime;
    }

private:
    static std::optional<ScreenLock>& Lock() {
        static auto& lock = *new std::optional<ScreenLock>;
        return lock;
    }
};
