#pragma once

#include <cstdint>

namespace Assets {

/// So many bytes of downloads are remembered; then the oldest go.
inline constexpr std::int64_t cacheLimit = std::int64_t{1} << 30;

}  // namespace Assets
