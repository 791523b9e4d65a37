#pragma once

#include <string>

/// The random key of this installation, 32 bytes, kept in a private file and made at its first use. It
/// enciphers what is stored or passed on this device only. From any thread.
const std::string& DeviceKey();
