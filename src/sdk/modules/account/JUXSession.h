#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/core/life/Tracked.h"
#include "engine/system/JsonFwd.h"
#include "sdk/modules/account/SessionService.h"

namespace JUX {

/// The player's signed-in state at the account service. One is current at a time and outlasts the program:
/// its keys lie in protected files, all else in the stored settings. Once another one is current, answers to
/// this one's requests still reach their callers but change nothing.
class JUXSession : public Tracked, public std::enable_shared_from_this<JUXSession> {
public:
    explicit JUXSession(const JUXConfiguration& configuration);

    /// The current one, or null before any login.
    static const SessionPointer& CurrentSession() { return currentSession; }
    /// Makes what was stored current. Without a stored login it isn't valid.
    static SessionPointer RestoreAsCurrent(const JUXConfiguration& configuration) {
        return RestoreCacheAsCurrent(configuration);
    }
    static SessionPointer RestoreCacheAsCurrent(const JUXConfiguration& configuration);
    /// Makes a new session current and stores it.
    static SessionPointer QuickCreate(const JUXConfiguration& configuration, JUXLoginType loginType,
                                      const std::string& juxId, const std::string& accessKey, bool hasBind,
                                      std::int64_t timeToVerify, const std::string& thirdPlatformAccessKey,
                                      const std::string& thirdPlatformId);
    /// Makes the session of a login's answer current. Throws when something is missing in the answer.
    static SessionPointer CreateFromJsonObjectAndUpdateCurrentSession(const JUXConfiguration& configuration,
                                                                      const Json& response);

    /// The session of the first login on this device, with what `PersistFirstLoginedSession` stored of it.
    static SessionPointer FirstLoginedSession(const JUXConfiguration& configuration);
    void PersistFirstLoginedSession() const;

    const std::string& GetJUXId() const { return JUXID; }
    JUXLoginType GetLoginType() const { return loginType; }
    const std::string& GetAccesskey() const { return accessKey; }
    bool IsHasBind() const { return hasBind; }
    /// The Unix time from which the access key counts as expired.
    std::int64_t GetTimeToVerify() const { return accessKeyExpireTimeStamp; }

    // Each of these is stored at once, as a value of the current session

    void SetLoginType(JUXLoginType type);
    void SetJUXID(const std::string& id);
    void SetAccesskey(const std::string& key);
    void SetHasBind(bool isBound);
    void SetThirdPlatformId(const std::string& id);
    void SetTimeToVerify(std::int64_t time);
    void SetSSOToken(const std::string& token);
    void SetSSOTokenExpirationTime(std::int64_t time);
    /// Only this one never is.
    void SetThirdPlatformAccessKey(const std::string& key) { thirdPlatformAccessKey = key; }

    /// Whether it has a login type and an access key.
    bool IsValid() const;
    bool IsSessionExpired() const;
    /// Not valid, or expired.
    bool IsSessionError() const;
    /// Lets it expire.
    void InvalidateCurrentSession();
    /// Login type, account, time and binding; never a key.
    void DumpToLogCat() const;

    /// Checks a restored session: by the clock, and once a day with the service.
    void VerifyIfNeed(JUXSessionExpiredDelegate sessionExpiredDelegate);
    /// Whether a day has passed since the last check with the service; then the next one counts as begun.
    static bool IsNeedRenewalAccessKey();
    void RequestVerifyAccessKey(JUXVerifyAccessKeyDelegate verifyAccessKeyDelegate);

    /// A token that signs the player in on the maker's web pages; the last one while it is good for five
    /// more minutes.
    void RequestSSOTokenForWeb(JUXRequestWebSSOTokenCompleteDelegate completeDelegate);
    void RequestSSOTokenForWeb(const std::string& accessKey,
                               JUXRequestWebSSOTokenCompleteDelegate completeDelegate);

    /// The account's sign-in methods: those of the platforms, named with commas between them, or all.
    void RequestBindingProfile(const std::string& platform, JUXCheckBoundResultDelegate delegate);
    void BindToThirdPartyAccount(const JUXThirdPartyAuthorizationProfile& profile,
                                 JUXBindThirdPartyAccountDelegate delegate) const;

private:
    struct Store;

    static SessionPointer Read(const JUXConfiguration& configuration, Store& store);
    void WriteValues(const Store& store) const;
    void WriteSensitiveInformation(Store& store) const;

    bool IsCurrent() const { return currentSession.get() == this; }
    void SetSessionToExpire();
    void NotifySessionExpiredIfNeed(const std::string& errorCode);
    void verifySessionError(const JUXSessionExpiredDelegate& sessionExpiredDelegate);
    void RenewalAccessKey(const JUXSessionExpiredDelegate& sessionExpiredDelegate);
    void RenewalAccessKeyFinished(const JUXSessionExpiredDelegate& sessionExpiredDelegate,
                                  const JUXError& error, bool isValid, const std::string& info);

    inline static SessionPointer currentSession;

    JUXLoginType loginType = JUXLoginType::None;
    std::string JUXID;
    std::string accessKey;
    std::int64_t accessKeyExpireTimeStamp = 0;
    bool hasBind = false;
    std::string thirdPlatformId;  // the account's key at its platform
    std::string thirdPlatformAccessKey;
    std::string ssotoken;
    std::int64_t ssotokenExpirationTime = 0;
    SessionService sessionService;
};

/// Once a day the access key is checked with the service.
namespace JUXSessionProfile {
/// Whether a day has passed since the last check; then the next one counts as begun.
bool ShouldNeedRenewSession();
void SaveLastRefreshSessionTimestamp(std::int64_t timestamp);
std::int64_t ReadLastRefreshSessionTimestamp();
}  // namespace JUXSessionProfile

}  // namespace JUX
