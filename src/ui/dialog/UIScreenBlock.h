#pragma once

#include <memory>

#include "ui/UIBase.h"

/// Keeps the player from acting twice while the client waits for an answer. Locks are counted: each needs its
/// own unlock. What never comes lifts the block after a time.
class UIScreenBlock : public UIBase {
public:
    /// After a second of waiting a sign turns, unless `noAnimate`. The time-out, in seconds, counts from the
    /// first of several locks; the last one says how long.
    static void Lock(bool lock, bool noAnimate = false, float timeout = 10);

    /// Told once, when the block has lifted; whoever wants more adds itself again.
    static Signal<>& OnUnLockEventOneTime() { return *_onUnLock; }

    bool Show(bool show, const Opening& open = nullptr) override;
    void Open();
    void Bind(Binder& bind) override;

protected:
    void Update() override;

private:
    Ref<Object> sign;
    float _time = 0;  // since it was shown

    static inline int _lockCounter = 0;
    static inline float _timeMax = 30;
    static inline bool _noAnimate = false;
    static inline auto _onUnLock = std::make_unique<Signal<>>();
};
