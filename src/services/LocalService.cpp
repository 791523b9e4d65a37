#include "services/LocalService.h"

#include "engine/script/Script.h"
#include "sdk/core/framework/Deployment.h"
#include "services/AccountService.h"

void StartLocalService() {
    static AccountService service;
    JUX::Deployment::SetLocalService(service.HostAndPort());
    Script::AddCommand("service", [](const std::string& line) { service.Tell(line); });
}
