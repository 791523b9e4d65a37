#pragma once

#include <string>
#include <string_view>

/// What players may be called. On its way to the server a name has 33 bytes, the last of them 0.
namespace RoleName {

/// What a field makes of what is typed: no spaces around it, single ones in it, and no more than fits.
std::string Clean(std::string_view typed);
/// The same while somebody types: the space between two words is still the last letter.
std::string CleanTyped(std::string_view typed);
/// Without spaces and symbols, and not too long. An empty one passes.
bool IsAllowed(std::string_view name);

}  // namespace RoleName
