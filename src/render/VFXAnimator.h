#pragma once

#include <string>
#include <string_view>

#include "engine/core/Component.h"

/// Plays the effects that a model has, by their names.
class VFXAnimator : public Component {
public:
    /// Begins an effect anew; null when the model has none of that name.
    Object* Play(std::string_view name);
    /// Plays the effect of that address, which is loaded the first time.
    void FX(const std::string& address);
};
