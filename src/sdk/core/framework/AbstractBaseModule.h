#pragma once

#include <string>

#include "sdk/core/foundation/Retire.h"
#include "sdk/core/framework/configuration/JUXConfiguration.h"

namespace JUX {

struct JUXContent {
    std::string DeviceId;
};

/// Base of the SDK's service modules. The registry makes them and ends them; answers that come after that
/// reach nobody, as long as a module's callbacks name the module.
class AbstractBaseModule : public Retirable {
public:
    /// Takes the current configuration, and another device id when there is a content.
    explicit AbstractBaseModule(const JUXContent* content = nullptr);
    /// The last thing that the registry asks of it.
    virtual void Destroy() = 0;

protected:
    const JUXConfiguration& configuration;
};

}  // namespace JUX
