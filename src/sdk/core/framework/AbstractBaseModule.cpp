#include "sdk/core/framework/AbstractBaseModule.h"

#include "sdk/core/framework/Identity.h"

namespace JUX {

AbstractBaseModule::AbstractBaseModule(const JUXContent* content)
    : configuration(JUXConfigurationManager::SharedInstance().GetConfiguration()) {
    if (content) UDIDManager::SharedInstance().SetUDID(content->DeviceId);
}

}  // namespace JUX
