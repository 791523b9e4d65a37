#pragma once

#include <filesystem>

/// The three folders that the program knows.
namespace Paths {

/// What came with the program: tables, texts, windows, scenes, models, sounds.
const std::filesystem::path& Assets();
/// Where the program and the game library lie.
const std::filesystem::path& Build();

/// Holds all saved state and is private to the user. Made at its first use. Throws
/// `std::system_error`, for the user to read, when nothing can be saved there.
const std::filesystem::path& Data();
/// Another folder for the saved state. Throws `std::logic_error` once the data folder is in use.
void SetData(const std::filesystem::path& folder);

}  // namespace Paths
