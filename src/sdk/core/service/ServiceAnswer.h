#pragma once

#include <string>

#include "engine/system/Json.h"

namespace JUX {

/// An answer of the maker's services: an object with "error"."code", 0 when all went well.
struct ServiceAnswer {
    /// Throws when the text is none.
    explicit ServiceAnswer(const std::string& text)
        : response(ParseJson(text)), errorCode(static_cast<int>(JsonInt(response.at("error").at("code")))) {}

    Json response;
    int errorCode;
};

}  // namespace JUX
