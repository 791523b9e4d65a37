#include "services/LocalService.h"

#include "engine/script/Script.h"
#include "engine/system/Settings.h"
#include "sdk/core/framework/configuration/Deployment.h"
#include "services/AccountService.h"

void StartLocalService() {
    // The stored configuration holds addresses of the last run: they have to lead here still.
    constexpr const char* port = "LocalServicePort";
    static AccountService service(Settings::GetInt(port));
    Settings::SetInt(port, service.Port());
    JUX::Deployment::SetLocalService(service.HostAndPort());
    Script::AddCommand("service", [](const std::string& line) { service.Tell(line); });
}
