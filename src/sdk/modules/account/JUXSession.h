#pragma once

#include <memory>
#include <string>

#include "sdk/core/framework/JUXConfiguration.h"

namespace JUX {

/// The player's signed-in state at the account service.
class JUXSession {
public:
    /// The current one, or null before any login.
    static const std::shared_ptr<JUXSession>& CurrentSession() { return currentSession; }
    /// That of the first login on this device.
    static std::shared_ptr<JUXSession> FirstLoginedSession(const JUXConfiguration&) {
        return std::make_shared<JUXSession>();
    }
    void PersistFirstLoginedSession() const {}

    const std::string& GetJUXId() const { return JUXID; }
    const std::string& GetAccesskey() const { return accessKey; }

private:
    inline static std::shared_ptr<JUXSession> currentSession;
    std::string JUXID;
    std::string accessKey;
};

}  // namespace JUX
