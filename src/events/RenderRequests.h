#pragma once

#include <memory>
#include <string>

#include "engine/math/Vector.h"

class RenderTexture;

// What windows ask of `Render3DModel`, which shows one model at a time in a picture of theirs. Models are
// named by their address and stay loaded until the cancelling.

/// Shows a model in place of the one before.
struct RequestRender3DModel {
    std::string ModelPath;
    std::shared_ptr<::RenderTexture> RenderTexture;
    Vector3 Angle;  // degrees, given to the model when it is loaded
};

/// Ends the showing and forgets all models.
struct RequestCancelRender3DModel {};

/// Turns the model. Ignored unless it is the one that is shown.
struct RequestRenderModelChangeRot {
    std::string ModelPath;
    float ChangeRotate = 0;  // degrees to the left
};

/// Plays an animation, as soon as the model is loaded. Ignored when another one is shown.
struct RequestRenderModelPlayAnimator {
    std::string ModelPath;
    std::string AnimatorString;  // the animator's state
};
