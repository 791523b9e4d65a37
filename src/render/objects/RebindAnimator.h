#pragma once

#include "engine/core/Component.h"
#include "engine/core/time/Routine.h"

/// Lets the animators below its object find their parts again after the next frame, then goes. They stay
/// where they are in their states.
class RebindAnimator : public Component {
protected:
    void Start() override;

private:
    Routine Rebind();
};
