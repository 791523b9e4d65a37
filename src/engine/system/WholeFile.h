#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

/// Files that are read and written as a whole, by their full path. The client's own are reached through
/// `Files`; the game library uses these. What the system refuses throws `std::system_error`.
namespace WholeFile {

/// None only when it doesn't exist.
std::optional<std::string> Read(const std::filesystem::path& path);
/// Puts the new content in place at once, private to the user: whoever reads finds the old file or the new
/// one, also after a crash. Makes the folder when needed.
void Replace(const std::filesystem::path& path, std::string_view content);
/// Where a file that can't be understood is kept: a name beside it that is still free.
std::filesystem::path AsideOf(const std::filesystem::path& path);

}  // namespace WholeFile
