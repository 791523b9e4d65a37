#pragma once

#include <optional>
#include <string_view>

#include "engine/math/Vector.h"

/// "#RRGGBB", "#RRGGBBAA", or the name of a colour such as "red".
std::optional<Color> ParseColor(std::string_view text);

/// Where names are looked up before the plain ones.
void SetColorNames(std::optional<Color> (*find)(std::string_view name));
