#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/assets/Assets.h"

/// The built-in file of that address, read once for as long as somebody keeps it; null when missing.
template <class T>
std::shared_ptr<const T> FindBuiltIn(const std::string& address, const char* ending) {
    static std::map<std::string, std::weak_ptr<const T>> known;
    auto& entry = known[address];
    if (auto kept = entry.lock()) return kept;
    const auto bytes = Assets::ReadBuiltIn(address + ending);
    if (!bytes) return nullptr;
    auto read = T::Read(*bytes, address);
    entry = read;
    return read;
}
