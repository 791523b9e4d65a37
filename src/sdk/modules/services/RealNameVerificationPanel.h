#pragma once

#include <string>

#include "android/Java.h"
#include "engine/core/life/Callback.h"

/// What the maker's real-name panel on the device asks the SDK. The game doesn't open it yet.
namespace JUX::RealNameVerificationPanel {

/// The panel has been closed.
using VerificationPanelDelegate = Callback<void()>;

/// "com.jux.sdk.realname.JUXRealNameVerificationDelegate".
struct JUXRealNameVerificationDelegateAndroid {
    /// Tells the listener "onGotten" with a token that signs the player in on the panel's pages, or null.
    void getSSOToken(const Java::Listener& listener) const;

    std::string accessKey;
};

/// "com.jux.sdk.realname.listener.JUXVerificationPanelListener".
struct JUXVerificationPanelListenerAndroid {
    /// The game hears of it on the frame thread.
    void onClose() const;

    VerificationPanelDelegate closed;
};

}  // namespace JUX::RealNameVerificationPanel
