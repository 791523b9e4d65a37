/*
 * Blooms and grades the finished world on its way from one texture to another. `Draw` lets `Glow`
 * make a small blurred copy of the bright places, folds most of the grading into one matrix, and
 * hands both to a last pass that does all at once. The settings are single shared objects that
 * callers change through the two getters, and they are read anew at each draw.
 */
#include "engine/render/PostEffects.h"

#include <algorithm>
#include <cmath>

#include <glm/gtc/matrix_access.hpp>
#include <glm/gtc/quaternion.hpp>
#include <glm/gtx/matrix_operation.hpp>

#include "engine/render/Environment.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "engine/render/gl/PaintPass.h"
#include "engine/render/renderers/Renderer.h"

namespace PostEffects {
namespace {

/// What glows, at a quarter of the size.
std::shared_ptr<const Texture> Glow(const RenderTexture& from) {
    // Kept from call to call and made anew only when the size changes: 1280 by 720 gives 320 by
    // 180. The returned glow is overwritten by the next call.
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
    // One pixel of the small texture, as a share of its width. Blurring along rows and then along
    // columns needs two passes, and `between` is there because a texture can't be read while it is
    // drawn into.
    blur.Set("stride", Vector4(1.0f / static_cast<float>(width), 0, 0, 0));
    BlitPixels(*glow, *between, blur);
    blur.Set("stride", Vector4(0, 1.0f / static_cast<float>(height), 0, 0));
    BlitPixels(*between, *glow, blur);
    return glow;
}

using Matrix3 = glm::mat3;

/// All that grading does to light but the contrast, in one step: shaders would reckon it for each pixel.
Matrix3 MatrixOf(const ColorGrading& grading) {
    // A `postExposure` of 1 doubles the light and -1 halves it.
    const Color filter = grading.colorFilter.Used();
    const Matrix3 exposed =
        glm::diagonal3x3(Vector3(filter.r, filter.g, filter.b) * std::exp2(grading.postExposure.Used()));
    // Greys have no hue: colours turn about them.
    const Matrix3 turned(
        glm::mat3_cast(glm::angleAxis(glm::radians(grading.hueShift.Used()), Vector3(0.57735f))));
    const Vector3 grey(0.2126f, 0.7152f, 0.0722f);
    const float saturation = 1 + grading.saturation.Used() / 100;
    // Each row is the grey weights times 1 - s, with s added on the diagonal. A saturation of -50
    // gives s = 0.5 and the red row 0.6063, 0.3576, 0.0361. The weights add up to 1, so greys stay
    // as they are.
    const Matrix3 saturated = Matrix3(saturation) + glm::outerProduct(Vector3(1 - saturation), grey);
    // The rightmost works first: exposure and filter, then hue, then saturation.
    return saturated * turned * exposed;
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
    // Without a glow its three passes are saved, and white only fills the place while `glowing` is
    // 0.
    finish.Set("glow", glows ? Glow(from) : Texture::White());
    // An intensity of 0 gives 0, and 10 gives 1.
    finish.Set("glowing", glows ? std::exp2(bloom.intensity.Used() / 10) - 1 : 0.0f);
    // Bloom may be on alone. The untouched settings then give the identity matrix and a contrast
    // of 1, so grading changes no colours.
    const ColorGrading none, &grading = GetColorGrading().on ? GetColorGrading() : none;
    finish.Set("brightest", grading.hdr ? 1000.0f : 1.0f);
    const Matrix3 colors = MatrixOf(grading);
    constexpr const char* rows[] = {"red", "green", "blue"};
    // glm stores columns, so the rows are picked out: each holds the shares of red, green and blue
    // that make up one resulting colour.
    for (int i = 0; i < 3; ++i)
        finish.Set(rows[i], Vector4(glm::row(colors, i), 0));
    finish.Set("contrast", 1 + grading.contrast.Used() / 100);
    BlitPixels(from, to, finish);
}

}  // namespace PostEffects
