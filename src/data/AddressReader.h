#pragma once

#include <cstdint>
#include <string>
#include <string_view>

/// Addresses of assets that code asks for by number, so that designers can move them.
namespace AddressReader {

/// By row id or full key. The empty text, and a line in the log, for a number that has none.
std::string GetAddress(std::int32_t key);
inline std::string getAddress(std::int32_t key) {
    return GetAddress(key);
}
/// Whether a table's cell names an asset: those without one may hold 0.
inline bool IsValid(std::string_view path) {
    return !path.empty() && path != "0";
}

}  // namespace AddressReader
