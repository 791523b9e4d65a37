#include "sdk/core/framework/configuration/JUXLoadingAppConf.h"

#include <utility>

#include "sdk/core/foundation/DateTimeHelper.h"
#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/Identity.h"
#include "sdk/core/service/CommonHeaders.h"
#include "sdk/core/service/LegacyServiceClient.h"

namespace JUX {
namespace {

constexpr float secondsPerHost = 5;

/// The record, or null when the answer is unusable.
AppConfInternal::Pointer ReadAnswer(const JUXError& error, const WebHeaders& headers,
                                    const std::string& body) {
    const WebAnswer answer{.headers = headers};
    const std::string* header = answer.Header("X-JUX");
    if (error.IsOccurred() || body.empty() || !header) return nullptr;
    try {
        return AppConfInternal::Create(*header, body, false);
    } catch (const std::exception& exception) {
        UniformLogger::Exception("JUXAppConf", "", exception);
        return nullptr;
    }
}

/// Tells the rest of the SDK.
void Post(const AppConfInternal::Pointer& record) {
    BusinessFlowLogHelper::Logi("AppConfig", "AppConfig Load Success");
    UniformLogger::Info("JUXAppConfigService", "postAppConfigNotification:" + record->ToString());
    JUXNotificationCenter::SharedInstance().PostNotification(
        {"APPCONF_DID_LOADED", std::shared_ptr<const JUXNotificationObject>(record)});
}

}  // namespace

void JUXLoadingAppConf::Load(const std::string& name, AppConfDelegate loaded, BackupAppConfDelegate backup) {
    if (_isLoading) return;
    _isLoading = true;
    _loaded = std::move(loaded);
    _backup = std::move(backup);
    _name = name;
    _gameId = configuration.GameId;
    TryHost(CDNType::Static);
}

void JUXLoadingAppConf::Destroy() {
    StopTimeout();
}

void JUXLoadingAppConf::StopTimeout() {
    if (JUXQuenbyBehaviour* dispatcher = configuration.quenbyBehaviour)
        dispatcher->RemoveTimerTask({this, &JUXLoadingAppConf::TryNextHost});
}

void JUXLoadingAppConf::TryHost(CDNType host) {
    _host = host;
    const int attempt = ++_attempt;
    const auto matcher =
        AppConfServiceURLMatcher({.Family = configuration.Family, .CDN = host, .gameId = _gameId});
    const std::string& udid = UDIDManager::SharedInstance().GetUDID();
    configuration.QuenbyBehaviour().AddTimerTask({this, &JUXLoadingAppConf::TryNextHost}, secondsPerHost);
    ServiceFactory::CreateService(_gameId, udid)
        .GetRequest(
            matcher.URLWithURI("/appconf/" + _gameId + "/" + _name + "?v=3"), {},
            static_cast<int>(secondsPerHost * 1000), DefaultRequestHeaders(udid),
            {this, [=, this](const JUXError& error, const WebHeaders& headers, const std::string& body) {
                 if (attempt == _attempt) HandleAnswer(error, headers, body);
             }});
}

void JUXLoadingAppConf::HandleAnswer(const JUXError& error, const WebHeaders& headers,
                                     const std::string& body) {
    StopTimeout();
    const auto record = ReadAnswer(error, headers, body);
    if (record)
        FinishFresh(record);
    else
        TryNextHost();
}

void JUXLoadingAppConf::TryNextHost() {
    if (_host == CDNType::SND) {
        ++_attempt;
        FinishWithBackup();
    } else {
        TryHost(_host == CDNType::Static ? CDNType::Dynamic : CDNType::SND);
    }
}

void JUXLoadingAppConf::FinishFresh(const AppConfInternal::Pointer& record) {
    record->Serialize(_name, _gameId);
    _isLoading = false;
    const AppConfDelegate loaded = _loaded;
    Post(record);
    if (IsAlive()) loaded(record->ToAppConf(), record->easternStandardTime);
}

void JUXLoadingAppConf::FinishWithBackup() {
    const auto record = AppConfInternal::CreateAppConfFromCache(_name, _gameId);
    std::optional<JUXAppConfBackup> stored;
    if (record) stored = {record->ToAppConf(), AppConfInternal::GetAppconfDownloadTimestamp(_name, _gameId)};
    _isLoading = false;
    const BackupAppConfDelegate backup = _backup;
    if (record)
        Post(record);
    else
        BusinessFlowLogHelper::Logw("AppConfig", "AppConfig Load Fail");
    if (!IsAlive()) return;
    backup(stored ? &*stored : nullptr,
           JUXEasternStandardTime::InitWithTimestampOfSecond(DateTimeHelper::GetNowTimeStamp()),
           JUXError::Instantiated(record ? "100102" : "100101", "10", 101));
}

}  // namespace JUX
