#pragma once

#include <cstdint>
#include <string>

class Object;
class Picture;

// What the windows of the land show alike.

/// The icon of an item; -1 is coins.
void SetupItemIcon(std::int32_t key, Picture& icon);
/// "3/5", in red while it isn't enough.
std::string OwnedOfNeeded(std::int32_t owned, std::int32_t needed);
/// A tap on the node tells these; it takes touches from now on.
void SetTextTip(Object& node, std::int32_t title, std::int32_t content);
