#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/math/Vector.h"

class Material;

/// What lies around everything in the world: the light from all sides, fog and the sky.
namespace Environment {

/// Light that comes from above, from the sides and from below.
struct Ambient {
    Color sky{0.63f, 0.70f, 0.79f};
    Color side{0.67f, 0.66f, 0.68f};
    Color ground{0.52f, 0.48f, 0.43f};
};
/// Grows evenly from one distance to the other.
struct Fog {
    bool on = true;
    Color color{0.80f, 0.90f, 0.96f};
    float from = 60;
    float to = 260;
};

Ambient& AmbientLight();
Fog& GetFog();

/// A soft gradient with the colours `top`, `horizon` and `bottom`, unless another material is set.
const std::shared_ptr<Material>& Sky();
void SetSky(std::shared_ptr<Material> sky);

/// Quality switches by name. The renderer reads "antiAliasing" (samples a pixel), "smoothEdges" (of the
/// finished picture, in place of samples), "shadows", "softShadows", "postEffects" and "rings" of rain (0:
/// none), "shadowDistance" and "shadowResolution", "anisotropy" (samples for textures that lie flat), and
/// "bones" (2: no more bend a point); any other is kept for whoever asks. 0 for an unknown name.
float Quality(std::string_view name);
void SetQuality(std::string_view name, float value);

}  // namespace Environment
