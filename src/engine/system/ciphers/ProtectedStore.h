#pragma once

#include <string>
#include <string_view>

/// Private, enciphered texts by key: access keys, sign-in tokens, the device's id. Each change is written at
/// once. A text that older versions kept in the plain settings under the same key moves here at its first
/// use.
namespace ProtectedStore {

/// Empty when there is none.
std::string Get(std::string_view key);
void Set(std::string_view key, std::string_view text);
void Delete(std::string_view key);

/// Reads the file anew, as a fresh start would. The first use does so by itself. Throws `std::system_error`
/// when the file is there and can't be opened: nothing is written over it.
void Load();

}  // namespace ProtectedStore
