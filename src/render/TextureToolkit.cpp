/*
 * Reads textures back as bytes, blurs them and spreads covered texels into empty ones. A texture
 * is drawn into a fresh render texture to be read, and Blur and Refine write their outcome back
 * into the source. The Refine for textures only fetches and returns the bytes, and the one for
 * spans does the work: it lists the texels at an edge, sums what they give away, and writes the
 * averages last.
 */
#include "render/TextureToolkit.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "engine/render/renderers/Renderer.h"

namespace TextureToolkit {
namespace {

using Texel = std::array<std::uint8_t, 4>;

/// A covered texel beside empty ones: 2 when both neighbours are empty, -1 or 1 for the left (lower) or right
/// (upper) one alone.
struct FlawPixel {
    int x, y, ddx, ddy;
};

// 0 means that neither neighbour is empty, so a flaw with 0 on both axes is no edge and isn't
// kept.
int CodeOf(bool before, bool after) {
    return before && after ? 2 : before ? -1 : after ? 1 : 0;
}

}  // namespace

std::vector<std::uint8_t> ReadPixels(const Texture& texture) {
    const auto copy = RenderTexture::Make(texture.Width(), texture.Height(), false);
    Renderer::Blit(texture, *copy);
    return copy->ReadPixels();
}

void Blur(Texture& source) {
    const int width = source.Width(), height = source.Height();
    Material blur(BlurShader);
    blur.Set("_Radius", 0.5f);
    const auto first = RenderTexture::Make(width, height, false),
               second = RenderTexture::Make(width, height, false);
    // The blur runs along one axis at a time, with a step of one texel: 1/256 for a width of 256.
    // The second pass needs a target of its own, as it reads the first.
    blur.Set("_Step", Vector4(1 / static_cast<float>(width), 0, 0, 0));
    Renderer::Blit(source, *first, &blur);
    blur.Set("_Step", Vector4(0, 1 / static_cast<float>(height), 0, 0));
    Renderer::Blit(*first, *second, &blur);
    source.Update(0, 0, width, height, second->ReadPixels());
}

void Refine(Texture& source, Color defaultColor, int padding) {
    auto pixels = ReadPixels(source);
    Refine(pixels, source.Width(), source.Height(), defaultColor, padding);
    source.Update(0, 0, source.Width(), source.Height(), pixels);
}

void Refine(std::span<std::uint8_t> pixels, int width, int height, Color defaultColor, int padding) {
    // Expects shares from 0 to 1; 0.5 gives 127.5 and is rounded to 128.
    const auto byte = [](float share) { return static_cast<std::uint8_t>(std::lround(share * 255)); };
    const Texel empty{byte(defaultColor.r), byte(defaultColor.g), byte(defaultColor.b), byte(defaultColor.a)};
    // Places count from the lower left; what lies outside is the edge.
    const auto place = [&](int x, int y) {
        // The bytes begin with the top row, so y is turned over: with a height of 4, y = 0 is row
        // 3. Clamping makes a border texel its own neighbour, so the border itself never counts as
        // empty beside a covered texel.
        const int column = std::clamp(x, 0, width - 1), row = height - 1 - std::clamp(y, 0, height - 1);
        return static_cast<std::size_t>(row * width + column);
    };
    const auto at = [&](int x, int y) {
        Texel texel;
        std::copy_n(&pixels[place(x, y) * 4], 4, texel.begin());
        return texel;
    };

    std::vector<FlawPixel> flaws;
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            // All four bytes must match, alpha too. A covered texel that has exactly the default
            // colour counts as empty.
            if (at(x, y) == empty) continue;
            const FlawPixel flaw{x, y, CodeOf(at(x - 1, y) == empty, at(x + 1, y) == empty),
                                 CodeOf(at(x, y - 1) == empty, at(x, y + 1) == empty)};
            if (flaw.ddx || flaw.ddy) flaws.push_back(flaw);
        }
    if (padding < 1) return;

    struct Sum {
        std::array<int, 4> colors{};
        int count = 0;
    };
    // Gifts are gathered apart from the pixels, in the same order, so that a later flaw still
    // reads the untouched picture.
    std::vector<Sum> sums(pixels.size() / 4);
    for (const FlawPixel& flaw : flaws) {
        if (flaw.ddx != 2) continue;
        const Texel texel = at(flaw.x, flaw.y);
        const auto give = [&](int x, int y) {
            Sum& sum = sums[place(x, y)];
            for (std::size_t i = 0; i < 4; ++i)
                sum.colors[i] += texel[i];
            ++sum.count;
        };
        give(flaw.x - padding, flaw.y);
        give(flaw.x + padding, flaw.y);
        if (flaw.ddy != 1) give(flaw.x, flaw.y - padding);
        if (flaw.ddy > 0) give(flaw.x, flaw.y + padding);
    }
    // Texels that were given nothing keep their bytes. The others take the average, rounded down:
    // 200 and 101 make 301 / 2 = 150.
    for (std::size_t i = 0; i < sums.size(); ++i)
        for (std::size_t color = 0; color < 4 && sums[i].count > 0; ++color)
            pixels[i * 4 + color] = static_cast<std::uint8_t>(sums[i].colors[color] / sums[i].count);
}

}  // namespace TextureToolkit
