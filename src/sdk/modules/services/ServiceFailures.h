#pragma once

#include <string>

#include "sdk/core/framework/JUXError.h"

// How the service modules name what went wrong.
namespace JUX {

struct JUXServiceClientResponse;

/// For an answer of a simple client that is no success. The operation is what its codes begin with, "3201":
/// "320104" when the service refused, "320102" and "320103" for what failed on the way, "320101" for the
/// rest.
JUXError FailureOf(const JUXServiceClientResponse& answer, const std::string& operation);

/// Codes of an operation that the legacy client sends.
struct TransportCodes {
    const char* network;
    const char* data;
    const char* unknown;
};
/// For an error of the legacy client, whose code lies beneath.
JUXError FailureOf(const JUXError& transport, const TransportCodes& codes);

}  // namespace JUX
