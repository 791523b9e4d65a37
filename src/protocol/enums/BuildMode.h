#pragma once

#include <cstdint>

/// What the build window offers: buildings to buy, or those in storage.
enum class UIBuildMode : std::int32_t { Shop, Storage };
