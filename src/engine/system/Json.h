#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include <nlohmann/json.hpp>

#include "engine/system/JsonFwd.h"

/// The document, with comments allowed, 200 levels deep at most. Throws `std::runtime_error` naming the line,
/// never quoting the text: it may hold secrets.
Json ParseJson(std::string_view text);

// Services send numbers as texts and texts as numbers. Each reads both; anything else throws
// `std::runtime_error`.
std::string JsonText(const Json& value);
std::int64_t JsonInt(const Json& value);
