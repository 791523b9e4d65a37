#pragma once

#include <string>
#include <string_view>

/// The stored settings: whole numbers, floats and texts by exact key, in one small file of the data folder.
/// It is written when asked and at the program's end. Nothing secret belongs here: see `ProtectedStore`.
namespace Settings {

bool Has(std::string_view key);

/// The value, or the given one when there is none of this kind.
int GetInt(std::string_view key, int otherwise = 0);
float GetFloat(std::string_view key, float otherwise = 0);
std::string GetText(std::string_view key, std::string_view otherwise = {});

void SetInt(std::string_view key, int value);
void SetFloat(std::string_view key, float value);
void SetText(std::string_view key, std::string_view value);

void Delete(std::string_view key);
void DeleteAll();

/// Writes what has changed to disk. A failure is logged and the values stay.
void Write();
/// Reads the file anew, as a fresh start would. The first use of the settings does so by itself.
void Load();

}  // namespace Settings
