#pragma once

#include "sdk/core/framework/AbstractBaseModule.h"

namespace JUX {

/// Reports players who offend.
class JUXInGameReporting : public AbstractBaseModule {
public:
    void Destroy() override {}
};

}  // namespace JUX
