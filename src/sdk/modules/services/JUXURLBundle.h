#pragma once

#include "sdk/core/framework/AbstractBaseModule.h"

namespace JUX {

/// The addresses of the maker's service pages.
class JUXURLBundle : public AbstractBaseModule {
public:
    void Destroy() override {}
};

}  // namespace JUX
