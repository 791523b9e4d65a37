#pragma once

#include <string>
#include <string_view>

#include "engine/math/Vector.h"

/// What a person sees of the interface. A window is a shown object that bears the name of its own class.
namespace Seen {

bool HasWindow(std::string_view name);
/// Somewhere in the interface stands a text with these words in it.
bool HasText(std::string_view words);
/// Each window by name, its visible texts below it.
std::string DescribeWindows();

/// Where to touch a node, which its path names, or `text=WORD` what it says. Of several texts the first one
/// counts that can be touched. Throws, and says why, when it isn't there, is hidden, or lies under something
/// else.
Vector2 TouchPoint(std::string_view path);

}  // namespace Seen
