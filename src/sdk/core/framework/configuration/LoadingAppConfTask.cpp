/*
 * Asks one host for the configuration and races the answer against a timer. Start sets the timer
 * and sends the request through AppConfService, which checks the answer and builds the record.
 * HandleLoaded and TimeoutAction each set a flag that the other one reads, so the receiver hears
 * of whichever comes first.
 */
#include "sdk/core/framework/configuration/LoadingAppConfTask.h"

#include <utility>

#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/Identity.h"
#include "sdk/core/service/CommonHeaders.h"
#include "sdk/core/service/LegacyServiceClient.h"

namespace JUX {
namespace {

constexpr int secondsPerHost = 5;

/// What the configuration's header says; an empty text counts.
std::optional<std::string> HeaderOf(const WebHeaders& headers) {
    const WebAnswer answer{.headers = headers};
    const std::string* header = answer.Header("X-JUX");
    return header ? std::optional(*header) : std::nullopt;
}

}  // namespace

bool AppConfService::IsResponseCorrect(const JUXError& error, const WebHeaders& headers,
                                       const std::string& body) {
    return error.IsNone() && !body.empty() && HeaderOf(headers).has_value();
}

HTTPCall AppConfService::Load(const std::string& url, AppConfLoadedDelegate loaded) const {
    const auto answered = [=](const JUXError& error, const WebHeaders& headers, const std::string& body) {
        // The error may be none here too, as when the body is empty or the header is missing; the
        // receiver has to look at the record.
        if (!IsResponseCorrect(error, headers, body)) return loaded(error, nullptr);
        AppConfInternal::Pointer record;
        try {
            // The header is surely there, because IsResponseCorrect has just looked for it.
            record = AppConfInternal::Create(*HeaderOf(headers), body, false);
        } catch (const std::exception& exception) {
            // A record that can't be built stays null and is reported like a missing one.
            UniformLogger::Exception("JUXAppConf", "", exception);
        }
        loaded(error, record);
    };
    const std::string& udid = UDIDManager::SharedInstance().GetUDID();
    return ServiceFactory::CreateService(_gameId, udid)
        .GetRequest(url, {}, secondsPerHost * 1000, DefaultRequestHeaders(udid), {this, answered});
}

void LoadingAppConfTask::Start(AppConfLoadedDelegate loaded) {
    _loaded = std::move(loaded);
    // The timer comes first, so that an answer given while Load still runs finds it there to
    // remove.
    _configuration.QuenbyBehaviour().AddTimerTask({this, &LoadingAppConfTask::TimeoutAction}, secondsPerHost);
    _httpCall = _service.Load(_url, {this, &LoadingAppConfTask::HandleLoaded});
}

void LoadingAppConfTask::Stop() {
    if (JUXQuenbyBehaviour* dispatcher = _configuration.quenbyBehaviour)
        dispatcher->RemoveTimerTask({this, &LoadingAppConfTask::TimeoutAction});
}

void LoadingAppConfTask::HandleLoaded(const JUXError& error, const AppConfInternal::Pointer& appconfig) {
    _isRquestComplete = true;
    // After a timeout the receiver has been told already.
    if (_isCancelRquest) return;
    Stop();
    _loaded(error, appconfig);
}

void LoadingAppConfTask::TimeoutAction() {
    if (_isRquestComplete) return;
    _isCancelRquest = true;
    // The call may still be answered after this; it is the flag above that keeps the answer away.
    _httpCall.Cancel(true);
    _loaded(JUXError::Error("-1"), nullptr);
}

}  // namespace JUX
