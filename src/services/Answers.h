#pragma once

#include <string>

#include "services/Accounts.h"
#include "services/Records.h"

namespace httplib {
struct Request;
struct Response;
}  // namespace httplib

/// What the service answers when all is well. False for a path that it doesn't know.
bool Answer(const httplib::Request& request, httplib::Response& response, Accounts& accounts,
            Records& records);

/// An answer that says only how it went: {"error": {"code": 910}}.
std::string ErrorAnswer(int code);
