#pragma once

#include <memory>

#include "sdk/core/framework/AbstractBaseModule.h"

namespace JUX {

/// Leads the player through logins and bindings.
class JUXAccountManagementGuideline : public AbstractBaseModule {
public:
    static const std::shared_ptr<JUXAccountManagementGuideline>& SharedInstance() {
        if (!instance) instance = std::make_shared<JUXAccountManagementGuideline>();
        return instance;
    }
    void Destroy() override { instance = nullptr; }

private:
    inline static std::shared_ptr<JUXAccountManagementGuideline> instance;
};

}  // namespace JUX
