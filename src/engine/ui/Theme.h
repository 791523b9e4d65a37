#pragma once

#include <optional>
#include <string_view>

#include "engine/math/Vector.h"
#include "engine/system/JsonFwd.h"

/// The one look of the interface, from `assets/ui/theme.json`. It names colours, which node files and rich
/// texts use like "#5a3d28", and styles: keys that a node takes over.
///
///     { "name": "title", "text": 1810029, "style": "title" }
namespace Theme {

/// None for a name that the theme hasn't.
std::optional<Color> FindColor(std::string_view name);

/// Gives each node of a tree the keys of its style, before its own ones, which go first where both have one.
void ApplyStyles(Json& node);

}  // namespace Theme
