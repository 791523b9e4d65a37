#pragma once

#include <memory>
#include <optional>

#include "engine/core/life/Tracked.h"
#include "sdk/core/framework/JUXError.h"
#include "sdk/core/framework/configuration/JUXAppConf.h"

// What the game answers to. Its class may derive from several of these.
namespace JUX {

class JUXAccountManagementGuideline;
class JUXSession;
using SessionPointer = std::shared_ptr<JUXSession>;

class IJUXInitializationListener : public virtual Tracked {
public:
    /// The time is none when the server gave none.
    virtual void OnInitialized(const JUXAppConf& appConf,
                               const std::optional<JUXEasternStandardTime>& serverTime) = 0;
    /// No host answered. The backup is null when there is none.
    virtual void OnFailback(const JUXAppConfBackup* backup, const JUXEasternStandardTime& localTime) = 0;
};

class IJUXQuickLoginListener : public virtual Tracked {
public:
    virtual void OnLoggedIn(const SessionPointer& session) = 0;
    virtual void OnError(const JUXError& error) = 0;
};

class IJUXSessionErrorListener : public virtual Tracked {
public:
    /// Code "110101" when the session has expired, "110102" when the service doesn't know it any more.
    virtual void OnSessionInvalidated(const JUXError& error, JUXAccountManagementGuideline& guideline,
                                      const SessionPointer& session) = 0;
    virtual void OnBanned(JUXAccountManagementGuideline& guideline, const SessionPointer& session) = 0;
};

/// Milestones of an installation. One that answers false is tried on at most three occasions.
class IJUXAdvertisingListener : public virtual Tracked {
public:
    virtual void ShouldInitialize() = 0;
    virtual void OnLaunch(const SessionPointer& session) = 0;
    virtual bool OnInstall() = 0;
    virtual bool OnSignUp(const SessionPointer& session) = 0;
    virtual bool OnDayTwoRetension(const SessionPointer& session) = 0;
};

}  // namespace JUX
