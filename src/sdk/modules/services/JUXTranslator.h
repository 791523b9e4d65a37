#pragma once

#include "sdk/core/framework/AbstractBaseModule.h"

namespace JUX {

/// Translates players' texts.
class JUXTranslator : public AbstractBaseModule {
public:
    void Destroy() override {}
};

}  // namespace JUX
