#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/math/Vector.h"

class Texture;

/// For making pictures, not for the game.
namespace TextureToolkit {

inline constexpr const char* BlurShader = "Salvimo/SuperBlurPostEffect";

/// Four bytes a texel, the top row first.
std::vector<std::uint8_t> ReadPixels(const Texture& texture);
void Blur(Texture& source);
/// Lets covered texels grow into their empty neighbours, which have the default colour. So far at most as
/// many texels as `padding` says; 0 changes nothing.
void Refine(Texture& source, Color defaultColor, int padding);
/// The same for four bytes a texel, the top row first.
void Refine(std::span<std::uint8_t> pixels, int width, int height, Color defaultColor, int padding);

}  // namespace TextureToolkit
