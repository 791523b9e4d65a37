#pragma once

#include <cstdint>
#include <string_view>

/// A set of layers, one bit each.
using LayerMask = std::uint32_t;
inline constexpr LayerMask allLayers = ~LayerMask(0);

/// The names of the layers that objects lie on. A name gets its number with its first use; "Default" is 0.
namespace Layers {

/// Throws when all 32 are taken.
int Find(std::string_view name);

/// `Layers::Mask("Terrain", "Building")`
template <class... Names>
LayerMask Mask(const Names&... names) {
    return ((LayerMask(1) << Find(names)) | ...);
}

}  // namespace Layers
