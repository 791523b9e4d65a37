#pragma once

#include <cstdint>
#include <string>

/// The values that the client's cache shares with the library, by key.
namespace cache {
void SetInt(const std::string& key, std::int32_t value);
void SetString(const std::string& key, const std::string& value);
std::int32_t GetInt(const std::string& key);
bool HasKey(const std::string& key);
void DeleteKey(const std::string& key);
}  // namespace cache
