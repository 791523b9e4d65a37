#pragma once

#include "engine/core/Component.h"

/// Moves the player's character and the camera through a village. There are no villages yet.
class UIBasicControl : public Component {
public:
    /// None outside of a village.
    static inline Ref<UIBasicControl> _instance;

    /// Ends the pull on the joystick as if the finger had been lifted.
    void resetJoyStick() {}
};
