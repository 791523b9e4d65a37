#include "engine/render/PostEffects.h"

#include <algorithm>
#include <cmath>

#include "engine/render/Environment.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "engine/render/renderers/Renderer.h"

namespace PostEffects {
namespace {

/// What glows, at a quarter of the size.
std::shared_ptr<const Texture> Glow(const RenderTexture& from) {
    static std::shared_ptr<RenderTexture> glow, between;
    const int width = std::max(from.Width() / 4, 1), height = std::max(from.Height() / 4, 1);
    if (!glow || glow->Width() != width || glow->Height() != height) {
        glow = RenderTexture::Make(width, height, false);
        between = RenderTexture::Make(width, height, false);
    }
    static Material bright("Bright"), blur("Blur");
    const Bloom& bloom = GetBloom();
    bright.Set("threshold", bloom.threshold.Used());
    bright.Set("knee", bloom.threshold.Used() * bloom.softKnee.Used());
    Renderer::Blit(from, *glow, &bright);
    blur.Set("stride", Vector4(1.0f / static_cast<float>(width), 0, 0, 0));
    Renderer::Blit(*glow, *between, &blur);
    blur.Set("stride", Vector4(0, 1.0f / static_cast<float>(height), 0, 0));
    Renderer::Blit(*between, *glow, &blur);
    return glow;
}

}  // namespace

Bloom& GetBloom() {
    static Bloom bloom;
    return bloom;
}
ColorGrading& GetColorGrading() {
    static ColorGrading grading;
    return grading;
}

bool AreOn() {
    return (GetBloom().on || GetColorGrading().on) && Environment::Quality("postEffects") != 0;
}

void Draw(const RenderTexture& from, const RenderTexture& to) {
    static Material finish("Finish");
    const Bloom& bloom = GetBloom();
    const bool glows = bloom.on && bloom.intensity.Used() > 0;
    finish.Set("glow", glows ? Glow(from) : Texture::White());
    finish.Set("glowing", glows ? std::exp2(bloom.intensity.Used() / 10) - 1 : 0.0f);
    const ColorGrading none, &grading = GetColorGrading().on ? GetColorGrading() : none;
    finish.Set("brightest", grading.hdr ? 1000.0f : 1.0f);
    finish.Set("exposure", std::exp2(grading.postExposure.Used()));
    finish.SetColor("filterColor", grading.colorFilter.Used());
    finish.Set("hue", glm::radians(grading.hueShift.Used()));
    finish.Set("saturation", 1 + grading.saturation.Used() / 100);
    finish.Set("contrast", 1 + grading.contrast.Used() / 100);
    Renderer::Blit(from, to, &finish);
}

}  // namespace PostEffects
