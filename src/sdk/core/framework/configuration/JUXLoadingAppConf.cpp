/*
 * Fetches the app configuration from up to three hosts in turn and falls back to the stored copy.
 * Load starts the first try; each answer comes to HandleLoaded, which either finishes or has
 * TryHost ask the next host. OnAppConfLoadFinished stores a fresh record, posts the notification
 * and then calls one of the two delegates.
 */
#include "sdk/core/framework/configuration/JUXLoadingAppConf.h"

#include <utility>

#include "sdk/core/foundation/DateTimeHelper.h"
#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/configuration/LoadingAppConfTask.h"

namespace JUX {
namespace {

/// Tells the rest of the SDK.
void Post(const AppConfInternal::Pointer& record) {
    if (!record) return BusinessFlowLogHelper::Logw("AppConfig", "AppConfig Load Fail");
    BusinessFlowLogHelper::Logi("AppConfig", "AppConfig Load Success");
    UniformLogger::Info("JUXAppConfigService", "postAppConfigNotification:" + record->ToString());
    JUXNotificationCenter::SharedInstance().PostNotification(
        {"APPCONF_DID_LOADED", std::shared_ptr<const JUXNotificationObject>(record)});
}

}  // namespace

void JUXLoadingAppConf::Load(const std::string& name, AppConfDelegate loaded, BackupAppConfDelegate backup) {
    // A call during a load is dropped together with its delegates, which are never called.
    if (_isLoading) return;
    _isLoading = true;
    _loaded = std::move(loaded);
    _backup = std::move(backup);
    _name = name;
    // Kept for the whole load, since the shared configuration may get another id before the record
    // is stored.
    _gameId = configuration.GameId;
    TryHost(CDNType::Static);
}

void JUXLoadingAppConf::Destroy() {
    if (_task) _task->Stop();
    Retire(_task);
}

void JUXLoadingAppConf::TryHost(CDNType host) {
    _host = host;
    const auto matcher =
        AppConfServiceURLMatcher({.Family = configuration.Family, .CDN = host, .gameId = _gameId});
    Retire(_task);  // it may be this task that has just failed
    _task = std::make_shared<LoadingAppConfTask>(
        configuration, _gameId, matcher.URLWithURI("/appconf/" + _gameId + "/" + _name + "?v=3"));
    _task->Start(
        {this, [this](const JUXError&, const AppConfInternal::Pointer& record) { HandleLoaded(record); }});
}

void JUXLoadingAppConf::HandleLoaded(const AppConfInternal::Pointer& record) {
    // The error isn't looked at: a null record alone moves on, from Static to Dynamic to SND and
    // then to the stored copy.
    if (record)
        OnAppConfLoadFinished(false, record);
    else if (_host == CDNType::Static)
        TryHost(CDNType::Dynamic);
    else if (_host == CDNType::Dynamic)
        TryHost(CDNType::SND);
    else
        OnAppConfLoadFinished(true, AppConfInternal::CreateAppConfFromCache(_name, _gameId));
}

void JUXLoadingAppConf::OnAppConfLoadFinished(bool isBackup, const AppConfInternal::Pointer& record) {
    std::optional<JUXAppConfBackup> stored;
    if (!isBackup)
        record->Serialize(_name, _gameId);
    else if (record)
        stored = {record->ToAppConf(), AppConfInternal::GetAppconfDownloadTimestamp(_name, _gameId)};
    _isLoading = false;
    // Copies, because a listener told by Post may call Load again, which puts other delegates in
    // the members. Clearing _isLoading first is what lets that call through.
    const AppConfDelegate loaded = _loaded;
    const BackupAppConfDelegate backup = _backup;
    Post(record);
    if (!IsAlive()) return;
    if (!isBackup) return loaded(record->ToAppConf(), record->easternStandardTime);
    // A stored record has no server time, so the present time goes along. The pointer holds only
    // during the call. "100102" comes with a stored copy, "100101" without one.
    backup(stored ? &*stored : nullptr,
           JUXEasternStandardTime::InitWithTimestampOfSecond(DateTimeHelper::GetNowTimeStamp()),
           JUXError::Instantiated(record ? "100102" : "100101", "10", 101));
}

}  // namespace JUX
