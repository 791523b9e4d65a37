/*
 * Reads this device's key from its file, or makes and saves one, and keeps it in memory for the
 * rest of the run.
 */
#include "engine/system/ciphers/DeviceKey.h"

#include <string_view>

#include "engine/core/Log.h"
#include "engine/system/Files.h"
#include "engine/system/ciphers/Crypto.h"

namespace {

std::string ReadOrMake() {
    constexpr std::string_view fileName = "device.key";
    constexpr std::size_t length = 32;
    if (auto key = Files::Read(fileName)) {
        // Another length can't be this key.
        if (key->size() == length) return *key;
        Log::Error("{} is damaged and was kept as {}", fileName, Files::SetAside(fileName));
    }
    std::string key = Crypto::RandomBytes(length);
    Files::Replace(fileName, key);
    return key;
}

}  // namespace

const std::string& DeviceKey() {
    // The static's initialisation lets one thread do the work while others wait.
    static const std::string& key = *new std::string(ReadOrMake());
    return key;
}
