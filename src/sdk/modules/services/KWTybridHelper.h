#pragma once

#include <string>

#include "android/Java.h"
#include "engine/core/life/Callback.h"

namespace JUX {

using JUXKWTUnreadMessageCountDelegate = Callback<void(int count)>;

/// The SDK's side of the help desk that the device's own component shows. It makes sure that this one exists;
/// the rest is what the component may ask, once the game shows it.
struct KWTybridHelper {
    KWTybridHelper();

    /// "com.jux.kwt.compact.KWTCompactProxy": who the player is.
    struct KWTCompactProxy {
        std::string getJUXID() const;
        const std::string& getGameId() const { return gameId; }
        /// Tells the listener "onComplete" with no error and the token that is here; it never asks for
        /// another.
        void getSSOTokenForWeb(const Java::Listener& listener) const;
        void SetSSToken(std::string token) { ssoToken = std::move(token); }

        std::string gameId;
        std::string ssoToken;
    };

    /// "com.jux.kwt.KWTUnreadMessageCountCallback".
    struct KWTUnreadMessageCountCallback {
        /// The game hears of it on the frame thread.
        void onResult(int count) const;

        JUXKWTUnreadMessageCountDelegate unreadMessageCountDelegate;
    };

    Java::Object kwtInatance;
};

}  // namespace JUX
