#pragma once

#include "sdk/core/foundation/JUXQuenbyBehaviour.h"

namespace JUX {

/// The SDK's dispatcher in the game. It stays when scenes change.
class JUXSDKManager : public JUXQuenbyBehaviour {
public:
    /// Made when it is first asked for, and again once it has been destroyed.
    static JUXSDKManager& Instance();

    /// Starts the SDK; a later call starts it again.
    void Init(Callback<void()> onComplete);
    /// Runs it in a later frame, one after the other. From any thread, as `AddRunnable`.
    void RunInMainThread(Runnable action) { AddRunnable(std::move(action)); }

private:
    inline static Ref<JUXSDKManager> _instance;
};

}  // namespace JUX
