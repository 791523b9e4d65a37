#include "sdk/core/framework/Vantle.h"

#include "sdk/core/foundation/DateTimeHelper.h"
#include "sdk/core/foundation/LocalStorage.h"
#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/Identity.h"
#include "sdk/core/framework/ModulesManager.h"
#include "sdk/core/framework/Platform.h"
#include "sdk/core/framework/configuration/JUXLoadingAppConf.h"
#include "sdk/core/service/ServiceURLBuilder.h"
#include "sdk/modules/account/JUXSession.h"
#include "sdk/modules/account/login/JUXLogin.h"
#include "sdk/modules/events/EventHub.h"
#include "sdk/modules/events/JUXEventCollection.h"
#include "sdk/modules/services/PushNotifications.h"

namespace JUX {
namespace {

constexpr const char* observedNames[] = {"SESSION_EXPIRED", "SESSION_INVALIDED",
                                         "ACCOUNT_NOT_ALLOW_OPERATION", "LOGINED"};
constexpr const char* firstLoginDate = "jux.sdk.primary.first.logined.date";

ModulesManager& Modules() {
    return ModulesManager::ShareInstance();
}

}  // namespace

Vantle::Vantle(std::shared_ptr<JUXConfigurationProvider> provider) : _provider(std::move(provider)) {
    _provider->Init();
}

Vantle::~Vantle() {
    Retire(_login);
}

const std::string& Vantle::UDID() const {
    return UDIDManager::SharedInstance().GetUDID();
}
const JUXConfiguration& Vantle::Configuration() const {
    return JUXConfigurationManager::SharedInstance().GetConfiguration();
}

void Vantle::Initialize(const std::string& primaryAppConfName, Ref<IJUXInitializationListener> listener) {
    NotifyInstall();
    JUXConfigurationManager::SharedInstance().Configurate(*_provider);
    for (const char* name : observedNames)
        JUXNotificationCenter::SharedInstance().AddObserver(name, {this, &Vantle::OnNotification});
    ServiceURLBuilderManager::SharedInstance().Init();
    EventHub::SharedInstance().Init(Configuration());
    UDIDManager::SharedInstance().Init(Configuration().UseUUIDForcefully);
    LoadAppConf(primaryAppConfName, listener);
}

void Vantle::NotifyInstall() {
    if (_advertisingListener) _advertisingListener->ShouldInitialize();
    LocalStorage::WriteBoolean("jux.sdk.primary.event.installed", true);
    TryNotifyEvent("jux.sdk.primary.ad.installed", "jux.sdk.primary.ad.installed.times",
                   [&] { return _advertisingListener && _advertisingListener->OnInstall(); });
}

void Vantle::LoadAppConf(const std::string& name, Ref<IJUXInitializationListener> listener) {
    const auto loaded = [=, this](const JUXAppConf& appConf,
                                  const std::optional<JUXEasternStandardTime>& serverTime) {
        _cacheAppConf = appConf;
        if (listener) listener->OnInitialized(appConf, serverTime);
    };
    const auto backup = [=, this](const JUXAppConfBackup* stored, const JUXEasternStandardTime& localTime,
                                  const JUXError&) {
        _cacheAppConf = stored ? std::optional(stored->appconf) : std::nullopt;
        if (listener) listener->OnFailback(stored, localTime);
    };
    Modules().GetAppConfLoader().Load(name, {this, loaded}, {this, backup});
}

void Vantle::QuickLogin(Ref<IJUXQuickLoginListener> listener) {
    _quickLoginListener = listener;
    AutoLogin();
}

void Vantle::AutoLogin() {
    Retire(_login);
    _login = std::make_shared<JUXLogin>(Configuration());
    _login->Start({this, [this](const JUXError& error, const SessionPointer& session) {
                       if (!_quickLoginListener) return;
                       if (error.IsNone())
                           _quickLoginListener->OnLoggedIn(session);
                       else
                           _quickLoginListener->OnError(error);
                   }});
}

void Vantle::Startup(const SessionPointer&, Callback<void()> done) {
    Modules().GetPushNotification().Initialize();
    const Callback<void()> report(this, [=] { done(); });
    Arrivals::Post([=] { report(); });
}

void Vantle::Uninitialize(const std::string& newGameId) {
    Retire(_login);
    if (!newGameId.empty() && newGameId != _provider->GetGameId()) {
        try {
            JUXConfigurationManager::SharedInstance().Configurate(*_provider);
        } catch (const std::exception& error) {  // the old game id was unknown: all the more it has to end
            UniformLogger::Exception("Vantle", "", error);
        }
        EventHub::SharedInstance().OnGameIdChange(newGameId);
        JUXNotificationCenter::SharedInstance().PostNotification({"GAMEID_CHANGED", newGameId});
    }
    ServiceURLBuilderManager::SharedInstance().Uninit();
    EventHub::SharedInstance().Uninit();
    for (const char* name : observedNames)
        JUXNotificationCenter::SharedInstance().RemoveObserver(name, {this, &Vantle::OnNotification});
    Modules().Reset();
}

JUXAccountManagementGuideline& Vantle::GetPreparedAccountManagementGuideline() {
    return Modules().GetAccountManagementGuideline();
}
JUXEventCollection& Vantle::GetPreparedEventCollection() {
    return Modules().GetEventCollection();
}
JUXAgreementSigning& Vantle::GetPreparedAgreementSigning() {
    return Modules().GetAgreementSigning(_cacheAppConf ? _cacheAppConf->GetInformType() : "");
}
JUXAppRating& Vantle::GetPreparedAppRating() {
    return Modules().GetAppRating(_cacheAppConf ? std::optional(_cacheAppConf->GetAppRatingStatus())
                                                : std::nullopt);
}
JUXTranslator& Vantle::GetPreparedTranslator() {
    return Modules().GetTranslator();
}
JUXInGameReporting& Vantle::GetPreparedInGameReporting() {
    return Modules().GetInGameReporting();
}
JUXURLBundle& Vantle::GetPreparedURLBundle() {
    return Modules().GetURLBundle();
}

void Vantle::PrepareEventCollection(const JUXGetStreamServiceDelegate& sdk,
                                    const JUXGetStreamServiceDelegate& game,
                                    JUXOnPreparedDelegate onPrepared) {
    JUXEventCollection& events = GetPreparedEventCollection();
    const auto config = events.GenerateConfig();
    if (!config) return onPrepared(JUXError::Error("350101"));
    const auto make = [&](const JUXGetStreamServiceDelegate& stream, const char* folder) {
        AWSKinesisStreamConfig own = config->Clone();
        own.cachePath = CacheHelper::GetCacheDirAbsolutePath() + folder;
        return stream(own);
    };
    const auto gameStream = make(game, "/EventCollection/game");
    const auto sdkStream = make(sdk, "/EventCollection/sdk");
    events.Initialize(gameStream, sdkStream);
    onPrepared(JUXError::NoneError());
}

void Vantle::OnNotification(const JUXNotification& notification) {
    const auto session = notification.GetObject<SessionPointer>();
    if (notification.name == "LOGINED") return HandleLogined(session);
    if (!_sessionErrorListener) return;
    JUXAccountManagementGuideline& guideline = GetPreparedAccountManagementGuideline();
    if (notification.name == "SESSION_EXPIRED")
        _sessionErrorListener->OnSessionInvalidated(JUXError::Error("110101"), guideline, session);
    else if (notification.name == "SESSION_INVALIDED")
        _sessionErrorListener->OnSessionInvalidated(JUXError::Error("110102"), guideline, session);
    else if (notification.name == "ACCOUNT_NOT_ALLOW_OPERATION")
        _sessionErrorListener->OnBanned(guideline, session);
}

// Milestones

void Vantle::HandleLogined(const SessionPointer& current) {
    const Ref<Vantle> self = this;  // the listener may destroy it
    SessionPointer first = current;
    if (LocalStorage::ReadLong(firstLoginDate) != 0)
        first = JUXSession::FirstLoginedSession(Configuration());
    else
        current->PersistFirstLoginedSession();
    TryNotifyEvent("jux.sdk.primary.ad.signup", "jux.sdk.primary.ad.signup.times",
                   [&] { return _advertisingListener && _advertisingListener->OnSignUp(first); });
    if (self) NotifyLaunch(current);
    if (self) NotifyRetension(first);
}

void Vantle::NotifyLaunch(const SessionPointer& current) {
    constexpr const char* key = "jux.sdk.primary.launch.date";
    const std::int64_t last = LocalStorage::ReadLong(key);
    if (last != 0 && !DateTimeHelper::DoesExceedOneNaturalDay(last)) return;
    LocalStorage::WriteLong(key, DateTimeHelper::GetNowTimeStamp());
    if (_advertisingListener) _advertisingListener->OnLaunch(current);
}

void Vantle::NotifyRetension(const SessionPointer& first) {
    const std::int64_t date = LocalStorage::ReadLong(firstLoginDate);
    if (date == 0) return LocalStorage::WriteLong(firstLoginDate, DateTimeHelper::GetNowTimeStamp());
    if (!DateTimeHelper::IsMorrow(date)) return;
    TryNotifyEvent("jux.sdk.primary.ad.day.two.retension", "jux.sdk.primary.ad.day.two.retension.times",
                   [&] { return _advertisingListener && _advertisingListener->OnDayTwoRetension(first); });
}

void Vantle::TryNotifyEvent(const char* flagKey, const char* timesKey, const Operation& operation) {
    const int times = LocalStorage::ReadInt(timesKey);
    if (LocalStorage::ReadBoolean(flagKey) || times > 2) return;
    LocalStorage::WriteInt(timesKey, times + 1);
    if (operation()) LocalStorage::WriteBoolean(flagKey, true);
}

}  // namespace JUX
