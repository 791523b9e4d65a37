#include "sdk/modules/account/JUXSession.h"

#include <cstdlib>
#include <stdexcept>

#include <fmt/core.h>

#include "engine/system/Json.h"
#include "engine/system/NumberIn.h"
#include "engine/system/Paths.h"
#include "engine/system/Settings.h"
#include "sdk/core/foundation/DateTimeHelper.h"
#include "sdk/core/foundation/LocalStorage.h"
#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/JUXNotificationCenter.h"
#include "sdk/modules/account/JUXAccountManagementGuideline.h"
#include "sdk/modules/account/SensitiveInformation.h"

namespace JUX {
namespace {

constexpr std::int64_t day = 86400;
constexpr const char* lastRefreshKey = "jux.sdk.account.last.refresh.session.timestamp";
constexpr std::int64_t webTokenReserve = 300;  // a page needs it a little longer than until it opens

std::int64_t Now() {
    return DateTimeHelper::GetNowTimeStamp();
}

void Log(std::string_view line) {
    UniformLogger::Info("JUXSession", line);
}

}  // namespace

/// Where a session lies on the disk.
struct JUXSession::Store {
    /// The session that the program goes on with.
    static Store& Current() {
        static Store store("", "");
        return store;
    }
    static Store& FirstLogin() {
        static Store store(".on.first.logined", "_XX");
        return store;
    }

    Store(std::string ending, std::string id)
        : ending(std::move(ending)), sensitiveInformationObfuscator(Paths::Data().string(), std::move(id)) {}

    std::string Key(const char* name) const { return std::string("jux.sdk.account.") + name + ending; }

    /// The record. A key that an older version left in the plain settings moves into it.
    SensitiveInformation ReadSensitiveInformation() {
        const std::string plainKey = LocalStorage::ReadString(Key("accesskey"));
        if (plainKey.empty()) return sensitiveInformationObfuscator.Read();
        const SensitiveInformation record{plainKey, std::nullopt};
        if (sensitiveInformationObfuscator.Write(record)) DropPlainKey();
        return record;
    }
    void DropPlainKey() { LocalStorage::WriteString(Key("accesskey"), ""); }

    std::string ending;  // of the keys in the stored settings
    SensitiveInformationObfuscator sensitiveInformationObfuscator;
};

JUXSession::JUXSession(const JUXConfiguration& configuration) : sessionService{configuration} {}

SessionPointer JUXSession::Read(const JUXConfiguration& configuration, Store& store) {
    const auto session = std::make_shared<JUXSession>(configuration);
    session->loginType = JUXLoginTypeHelper::GetLoginType(LocalStorage::ReadString(store.Key("login.type")));
    session->JUXID = LocalStorage::ReadString(store.Key("juxid"));
    store.sensitiveInformationObfuscator.SetIndexSeed(session->JUXID);
    const SensitiveInformation record = store.ReadSensitiveInformation();
    session->accessKey = record.accessKey;
    session->ssotoken = record.SSOTokenData.value_or("");
    session->hasBind = LocalStorage::ReadBoolean(store.Key("has.bind"));
    const std::string platformKey = store.Key("third.platform.accessKey");
    if (!LocalStorage::ReadString(platformKey).empty()) LocalStorage::WriteString(platformKey, "");
    session->thirdPlatformId = LocalStorage::ReadString(store.Key("third.platform.id"));
    session->accessKeyExpireTimeStamp = LocalStorage::ReadLong(store.Key("time.to.verify"));
    session->ssotokenExpirationTime = LocalStorage::ReadLong(store.Key("ssotoken.time.to.verify"));
    return session;
}

void JUXSession::WriteValues(const Store& store) const {
    LocalStorage::WriteString(store.Key("login.type"), JUXLoginTypeHelper::GetLoginTypeName(loginType));
    LocalStorage::WriteString(store.Key("juxid"), JUXID);
    LocalStorage::WriteBoolean(store.Key("has.bind"), hasBind);
    LocalStorage::WriteString(store.Key("third.platform.id"), thirdPlatformId);
    LocalStorage::WriteLong(store.Key("time.to.verify"), accessKeyExpireTimeStamp);
}

void JUXSession::WriteSensitiveInformation(Store& store) const {
    store.sensitiveInformationObfuscator.SetIndexSeed(JUXID);
    SensitiveInformation record{accessKey, std::nullopt};
    if (!ssotoken.empty()) record.SSOTokenData = ssotoken;
    if (store.sensitiveInformationObfuscator.Write(record)) store.DropPlainKey();
}

SessionPointer JUXSession::RestoreCacheAsCurrent(const JUXConfiguration& configuration) {
    currentSession = Read(configuration, Store::Current());
    currentSession->WriteValues(Store::Current());
    currentSession->DumpToLogCat();
    return currentSession;
}

/// With anything else, which would be kept, nobody could enter the game any more.
static std::string AccountNumber(const Json& id) {
    std::string text = JsonText(id);
    if (NumberIn<std::uint64_t>(text).value_or(0) == 0) throw std::runtime_error("an account has no number");
    return text;
}

SessionPointer JUXSession::CreateFromJsonObjectAndUpdateCurrentSession(const JUXConfiguration& configuration,
                                                                       const Json& response) {
    const Json& data = response.at("data");
    const Json& info = data.at("token_info");
    const SessionPointer session = QuickCreate(
        configuration, JUXLoginTypeHelper::GetLoginType(JsonText(info.at("type"))),
        AccountNumber(data.at("juxid")), JsonText(data.at("access_token")), true,
        Now() + JsonInt(info.at("lifecycle")), "", info.at("key").is_null() ? "" : JsonText(info["key"]));
    JUXAccountManagementGuideline::SharedInstance()->ClearAccountInfo();
    return session;
}

SessionPointer JUXSession::QuickCreate(const JUXConfiguration& configuration, JUXLoginType loginType,
                                       const std::string& juxId, const std::string& accessKey, bool hasBind,
                                       std::int64_t timeToVerify, const std::string& thirdPlatformAccessKey,
                                       const std::string& thirdPlatformId) {
    const auto session = std::make_shared<JUXSession>(configuration);
    Store::Current().DropPlainKey();  // it was another session's
    session->SetLoginType(loginType);
    session->SetJUXID(juxId);
    session->SetAccesskey(accessKey);
    session->SetHasBind(hasBind);
    session->SetThirdPlatformAccessKey(thirdPlatformAccessKey);
    session->SetThirdPlatformId(thirdPlatformId);
    session->SetTimeToVerify(timeToVerify);
    Settings::Write();  // the login has to outlast a crash
    Log("if loginType equal FACEBOOK, hasBind is invalid");
    session->DumpToLogCat();
    currentSession = session;
    return session;
}

SessionPointer JUXSession::FirstLoginedSession(const JUXConfiguration& configuration) {
    return Read(configuration, Store::FirstLogin());
}

void JUXSession::PersistFirstLoginedSession() const {
    WriteSensitiveInformation(Store::FirstLogin());
    WriteValues(Store::FirstLogin());
}

// What is stored of it

void JUXSession::SetLoginType(JUXLoginType type) {
    loginType = type;
    LocalStorage::WriteString(Store::Current().Key("login.type"), JUXLoginTypeHelper::GetLoginTypeName(type));
}
void JUXSession::SetJUXID(const std::string& id) {
    JUXID = id;
    LocalStorage::WriteString(Store::Current().Key("juxid"), id);
}
void JUXSession::SetAccesskey(const std::string& key) {
    accessKey = key;
    WriteSensitiveInformation(Store::Current());
}
void JUXSession::SetHasBind(bool isBound) {
    hasBind = isBound;
    LocalStorage::WriteBoolean(Store::Current().Key("has.bind"), isBound);
}
void JUXSession::SetThirdPlatformId(const std::string& id) {
    thirdPlatformId = id;
    LocalStorage::WriteString(Store::Current().Key("third.platform.id"), id);
}
void JUXSession::SetTimeToVerify(std::int64_t time) {
    accessKeyExpireTimeStamp = time;
    LocalStorage::WriteLong(Store::Current().Key("time.to.verify"), time);
}
void JUXSession::SetSSOToken(const std::string& token) {
    ssotoken = token;
    WriteSensitiveInformation(Store::Current());
}
void JUXSession::SetSSOTokenExpirationTime(std::int64_t time) {
    ssotokenExpirationTime = time;
    LocalStorage::WriteLong(Store::Current().Key("ssotoken.time.to.verify"), time);
}

// How it stands

bool JUXSession::IsValid() const {
    const bool isValid = loginType != JUXLoginType::None && !accessKey.empty();
    Log(isValid ? "Session is valid" : "Session is invalid");
    return isValid;
}

bool JUXSession::IsSessionExpired() const {
    return Now() > accessKeyExpireTimeStamp;
}

bool JUXSession::IsSessionError() const {
    const std::int64_t now = Now();
    const bool isOver = now >= accessKeyExpireTimeStamp;
    Log(fmt::format("now {} {} time to verify {}", now, isOver ? ">=" : "<", accessKeyExpireTimeStamp));
    return !IsValid() || isOver;
}

void JUXSession::DumpToLogCat() const {
    Log(fmt::format("loginType:{}", JUXLoginTypeHelper::GetLoginTypeName(loginType)));
    Log(fmt::format("JUXID:{}", JUXID));
    Log(fmt::format("timeToVerify:{}", accessKeyExpireTimeStamp));
    Log(fmt::format("hasBind:{}", hasBind));
}

void JUXSession::InvalidateCurrentSession() {
    Log("invalidateCurrentSession");
    SetSessionToExpire();
}

void JUXSession::SetSessionToExpire() {
    Log(fmt::format("expires now; time to verify was {}", accessKeyExpireTimeStamp));
    SetTimeToVerify(Now() - 2 * day);
}

void JUXSession::NotifySessionExpiredIfNeed(const std::string& errorCode) {
    if (errorCode != "910" || !IsCurrent()) return;
    SetSessionToExpire();
    JUXNotificationCenter::SharedInstance().PostNotification({"SESSION_INVALIDED", currentSession});
}

// The check of a restored session

void JUXSession::VerifyIfNeed(JUXSessionExpiredDelegate sessionExpiredDelegate) {
    if (IsSessionError()) return verifySessionError(sessionExpiredDelegate);
    if (IsNeedRenewalAccessKey()) return RenewalAccessKey(sessionExpiredDelegate);
    sessionExpiredDelegate(JUXError::NoneError(), false, false, shared_from_this());
}

void JUXSession::verifySessionError(const JUXSessionExpiredDelegate& sessionExpiredDelegate) {
    sessionExpiredDelegate(JUXError::Instantiated("111906", "10", 7000), true, false, shared_from_this());
}

bool JUXSession::IsNeedRenewalAccessKey() {
    return JUXSessionProfile::ShouldNeedRenewSession();
}

void JUXSession::RenewalAccessKey(const JUXSessionExpiredDelegate& sessionExpiredDelegate) {
    RequestVerifyAccessKey({this, [=, this](const JUXError& error, bool isValid, const std::string& info) {
                                RenewalAccessKeyFinished(sessionExpiredDelegate, error, isValid, info);
                            }});
}

void JUXSession::RequestVerifyAccessKey(JUXVerifyAccessKeyDelegate verifyAccessKeyDelegate) {
    const auto answered = [=, this, keep = shared_from_this()](const JUXError& error, bool isValid,
                                                               const std::string& info) {
        NotifySessionExpiredIfNeed(error.GetBaseErrorCode());
        verifyAccessKeyDelegate(error, isValid, info);
    };
    sessionService.RequestVerifyAccessKey(accessKey, {this, answered});
}

void JUXSession::RenewalAccessKeyFinished(const JUXSessionExpiredDelegate& sessionExpiredDelegate,
                                          const JUXError& error, bool isValid, const std::string& info) {
    if (error.IsOccurred() || !isValid) {
        UniformLogger::Error("JUXSession",
                             " Because the network can not connect, accesskey could not be verified");
        return sessionExpiredDelegate(error, false, false, shared_from_this());
    }
    try {
        const std::int64_t lifecycle = JsonInt(ParseJson(info).at("lifecycle"));
        if (IsCurrent()) SetTimeToVerify(Now() + lifecycle);
        DumpToLogCat();
    } catch (const std::exception& exception) {
        UniformLogger::Exception("JUXSession", "", exception);
    }
    sessionExpiredDelegate(error, false, false, shared_from_this());
}

bool JUXSessionProfile::ShouldNeedRenewSession() {
    // One that is yet to come was written while the device's clock was ahead.
    if (std::abs(Now() - ReadLastRefreshSessionTimestamp()) < day) return false;
    SaveLastRefreshSessionTimestamp(Now());
    return true;
}
void JUXSessionProfile::SaveLastRefreshSessionTimestamp(std::int64_t timestamp) {
    LocalStorage::WriteLong(lastRefreshKey, timestamp);
}
std::int64_t JUXSessionProfile::ReadLastRefreshSessionTimestamp() {
    return LocalStorage::ReadLong(lastRefreshKey);
}

// Other requests

void JUXSession::RequestSSOTokenForWeb(JUXRequestWebSSOTokenCompleteDelegate completeDelegate) {
    RequestSSOTokenForWeb(accessKey, completeDelegate);
}

void JUXSession::RequestSSOTokenForWeb(const std::string& accessKey,
                                       JUXRequestWebSSOTokenCompleteDelegate completeDelegate) {
    if (!ssotoken.empty() && ssotokenExpirationTime > Now() + webTokenReserve)
        return completeDelegate(JUXError::NoneError(), ssotoken);
    const auto answered = [=, this, keep = shared_from_this()](
                              const JUXError& error, const std::string& token, std::int64_t expirationTime) {
        if (IsCurrent() && !token.empty() && Now() < expirationTime) {
            SetSSOToken(token);
            SetSSOTokenExpirationTime(expirationTime);
        }
        completeDelegate(error, token);
    };
    sessionService.RequestSSOToken(accessKey, {this, answered});
}

void JUXSession::RequestBindingProfile(const std::string& platform, JUXCheckBoundResultDelegate delegate) {
    const auto answered = [=, this, keep = shared_from_this()](const JUXError& error,
                                                               const std::vector<std::string>& bindings) {
        NotifySessionExpiredIfNeed(error.GetBaseErrorCode());
        delegate(error, bindings);
    };
    sessionService.RequestBindingProfile(accessKey, platform, {this, answered});
}

void JUXSession::BindToThirdPartyAccount(const JUXThirdPartyAuthorizationProfile& profile,
                                         JUXBindThirdPartyAccountDelegate delegate) const {
    sessionService.BindToThirdPartyAccount(accessKey, profile, delegate);
}

}  // namespace JUX
