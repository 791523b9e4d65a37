#pragma once

#include <string>

/// Texts of the SDK's own, apart from the game's tables: `assets/Localization/CN-zh.json`.
namespace Localization {

/// Reads them anew.
void Init();
/// An unknown key gives a text that says so.
std::string GetText(const std::string& key);

}  // namespace Localization
