#pragma once

#include <cstdint>

class Object;
class Picture;

// What the windows of the land show alike.

/// The icon of an item; -1 is coins.
void SetupItemIcon(std::int32_t key, Picture& icon);
/// A tap on the node tells these; it takes touches from now on.
void SetTextTip(Object& node, std::int32_t title, std::int32_t content);
