/*
 * Enciphers the configuration with AES-GCM and deciphers it again for the Java call, both under
 * the device key.
 */
#include "android/Classes.h"
#include "android/Configuration.h"
#include "engine/system/ciphers/Crypto.h"
#include "engine/system/ciphers/DeviceKey.h"

std::string EncipherConfiguration(std::string_view plain) {
    return Crypto::ToBase64(Crypto::EncryptAesGcm(DeviceKey(), plain));
}

std::vector<Java::Class> Java::ConfigurationClasses() {
    const auto decrypt = [](const Object&, const Arguments& arguments) -> Value {
        // Undoes the steps of `EncipherConfiguration` in reverse order; a failure in them reaches
        // the caller as `Java::Exception`.
        return Crypto::DecryptAesGcm(DeviceKey(), Crypto::FromBase64(At(arguments, 0).Text()));
    };
    return {{"com.jux.sdk.service.request.JUXServerListDecryptUtilsWrapper", {{"decrypt", decrypt}}}};
}
