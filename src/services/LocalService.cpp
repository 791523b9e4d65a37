#include "services/LocalService.h"

#include "engine/script/Script.h"
#include "engine/system/Settings.h"
#include "sdk/core/framework/configuration/Deployment.h"

// The stored configuration holds addresses of the last run: they have to lead here still.
static constexpr const char* port = "LocalServicePort";

LocalService::LocalService() : _service(Settings::GetInt(port)) {
    Settings::SetInt(port, _service.Port());
    JUX::Deployment::SetLocalService(_service.HostAndPort());
    Script::AddCommand("service", [this](const std::string& line) { _service.Tell(line); });
}
