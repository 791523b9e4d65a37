#pragma once

#include <string_view>

#include <nlohmann/json.hpp>

#include "engine/system/JsonFwd.h"

/// The document, with comments allowed. Throws `std::runtime_error` naming the line, never quoting the text:
/// it may hold secrets.
Json ParseJson(std::string_view text);
