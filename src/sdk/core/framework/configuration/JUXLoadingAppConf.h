#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/core/life/Callback.h"
#include "sdk/core/framework/AbstractBaseModule.h"
#include "sdk/core/framework/JUXError.h"
#include "sdk/core/framework/configuration/JUXAppConf.h"
#include "sdk/core/service/ServiceURLMatcher.h"

namespace JUX {

class LoadingAppConfTask;

/// Fetches the game's remote configuration: from three hosts, one after the other, each with five seconds;
/// after that from the stored copy.
class JUXLoadingAppConf : public AbstractBaseModule {
public:
    /// The time is none when the server gave none.
    using AppConfDelegate =
        Callback<void(const JUXAppConf&, const std::optional<JUXEasternStandardTime>& serverTime)>;
    /// The backup is null when nothing was stored either.
    using BackupAppConfDelegate =
        Callback<void(const JUXAppConfBackup*, const JUXEasternStandardTime& localTime, const JUXError&)>;

    /// Ends with one of the two. A second load is ignored while the first one runs.
    void Load(const std::string& name, AppConfDelegate loaded, BackupAppConfDelegate backup);
    void Destroy() override;

private:
    void TryHost(CDNType host);
    void HandleLoaded(const AppConfInternal::Pointer& record);
    void OnAppConfLoadFinished(bool isBackup, const AppConfInternal::Pointer& record);

    AppConfDelegate _loaded;
    BackupAppConfDelegate _backup;
    std::string _name;
    std::string _gameId;  // that of the load's start: the configuration may change meanwhile
    bool _isLoading = false;
    CDNType _host = CDNType::Static;
    std::shared_ptr<LoadingAppConfTask> _task;  // at that host
};

}  // namespace JUX
