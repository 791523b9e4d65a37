#pragma once

#include "engine/core/Component.h"

/// What lies below its object is seen and touched only inside of the object's rectangle. From below it is
/// found by `GetAbove<Mask>()`.
class Mask : public Component {
protected:
    void Enabled() override;
    void Disabled() override;
};
