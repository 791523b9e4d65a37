/*
 * Fixed answers: no window, no text, and a default touch point.
 */
#include "engine/script/Shown.h"
namespace Shown {
bool HasWindow(std::string_view) { return false; }
bool HasText(std::string_view) { return false; }
std::string DescribeWindows() { return {}; }
Vector2 TouchPoint(std::string_view) { return {}; }
}
