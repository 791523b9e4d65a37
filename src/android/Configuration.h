#pragma once

#include <string>
#include <string_view>

/// Enciphers the part of the app configuration that only this client may read. The local configuration
/// service sends it; the Java class of the configuration deciphers it. From any thread.
std::string EncipherConfiguration(std::string_view plain);
