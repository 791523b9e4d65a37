#pragma once

#include <string>

#include "sdk/core/framework/AbstractBaseModule.h"

namespace JUX {

/// Asks whether the player must agree to new terms.
class JUXAgreementSigning : public AbstractBaseModule {
public:
    void SetInformType(std::string type) { informType = std::move(type); }
    void Destroy() override {}

private:
    std::string informType;
};

}  // namespace JUX
