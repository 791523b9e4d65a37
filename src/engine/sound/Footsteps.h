#pragma once

#include <string>
#include <string_view>

#include "engine/math/Vector.h"

/// What steps sound like. The models on which they fall say so (`underfoot`, in `render/Model.h`).
namespace Footsteps {

/// Once, as the ground there wants it; `usual` where no model says anything.
void PlayAt(Vector3 place, const std::string& usual);
/// The address of that sound.
std::string SoundAt(Vector3 place, const std::string& usual);

/// Lies on everything, as snow does; none: "".
void Cover(std::string_view sound);

}  // namespace Footsteps
