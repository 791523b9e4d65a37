#pragma once

#include <string>
#include <utility>

#include "engine/core/life/Callback.h"
#include "sdk/core/foundation/Retire.h"
#include "sdk/core/framework/JUXError.h"
#include "sdk/core/framework/configuration/JUXAppConf.h"
#include "sdk/core/framework/configuration/JUXConfiguration.h"
#include "sdk/core/http/HTTPClient.h"

namespace JUX {

/// The record is null when there is an error.
using AppConfLoadedDelegate =
    Callback<void(const JUXError& error, const AppConfInternal::Pointer& appconfig)>;

/// Asks one host for the configuration of a game.
class AppConfService : public Tracked {
public:
    explicit AppConfService(std::string gameId) : _gameId(std::move(gameId)) {}

    HTTPCall Load(const std::string& url, AppConfLoadedDelegate loaded) const;
    static bool IsResponseCorrect(const JUXError& error, const WebHeaders& headers, const std::string& body);

private:
    std::string _gameId;
};

/// One try at one host. It has five seconds; what comes later is ignored.
class LoadingAppConfTask : public Retirable {
public:
    LoadingAppConfTask(const JUXConfiguration& configuration, const std::string& gameId, std::string url)
        : _configuration(configuration), _service(gameId), _url(std::move(url)) {}

    void Start(AppConfLoadedDelegate loaded);
    /// Ends the waiting, not the request.
    void Stop();

private:
    void HandleLoaded(const JUXError& error, const AppConfInternal::Pointer& appconfig);
    void TimeoutAction();

    const JUXConfiguration& _configuration;
    AppConfService _service;
    std::string _url;
    AppConfLoadedDelegate _loaded;
    HTTPCall _httpCall;
    bool _isCancelRquest = false;
    bool _isRquestComplete = false;
};

}  // namespace JUX
