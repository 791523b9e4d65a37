#pragma once

#include <cstdint>
#include <string>

/// Addresses of assets that code asks for by number.
namespace AddressReader {

/// The empty text, and a line in the log, for a number that has none.
std::string GetAddress(std::int32_t key);

}  // namespace AddressReader
