#pragma once

#include <string>

/// Whether a redirect stays with the host, and doesn't leave https.
bool StaysWithHost(const std::string& from, const std::string& to);
