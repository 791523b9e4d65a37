#pragma once

#include <nlohmann/json_fwd.hpp>

/// Keeps the document's order. Source files that look inside include `engine/system/Json.h`.
using Json = nlohmann::ordered_json;
