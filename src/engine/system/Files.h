#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

/// Files of the data folder, all private to the user. A name is relative to the folder, or a full path into
/// it; one that leads out of it throws `std::invalid_argument`. What the system refuses throws
/// `std::system_error`.
namespace Files {

/// The whole file, or none when it doesn't exist.
std::optional<std::string> Read(std::string_view name);
/// Puts the new content in place at once: whoever reads finds the old file or the new one, never a part.
void Replace(std::string_view name, std::string_view content);
/// Adds a line and hands it to the system before it returns.
void Append(std::string_view name, std::string_view line);
void Delete(std::string_view name);
/// Renames a file that can't be understood, so that nothing overwrites it. Gives its new name.
std::string SetAside(std::string_view name);

/// Bytes of a file, or of all files in a folder; 0 when there is none.
std::uint64_t Size(std::string_view name);

/// The full path behind a name.
std::filesystem::path PathOf(std::string_view name);

}  // namespace Files
