#pragma once

#include <optional>
#include <string_view>

#include "engine/math/Vector.h"

/// "#RRGGBB", "#RRGGBBAA", or a plain colour name such as "red".
std::optional<Color> ParseColor(std::string_view text);
