#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

#include "sdk/core/foundation/OrderedMap.h"

namespace JUX {

namespace MD5Helper {
/// 32 hexadecimal digits in lower case.
std::string GetMd5String(std::string_view text);
}  // namespace MD5Helper

/// AES in ECB mode, as the stored records and the services have it. The key has 16, 24 or 32 bytes; a wrong
/// one and a broken text throw.
namespace AESHelper {
std::string AESEncrypt(std::string_view text, std::string_view key);  // gives Base64
std::string AESDecrypt(std::string_view base64, std::string_view key);
using Bytes = std::vector<std::byte>;
Bytes AESEncrypt(const Bytes& plain, const Bytes& key);
}  // namespace AESHelper

/// What a signature is made over: "name=value&name=value", unescaped, the names in the order of their first
/// different characters. Of two names where one begins with the other, the one that was first stays first.
std::string TextToSign(const Parameters& parameters);

struct HTTPParamsSignHelper {
    /// The signature of an in-game report.
    static std::string SignByOrderAsc(const Parameters& parameters);
};

/// Makes the keys of the protected records and of the translation service. Its distance and mask are
/// deployment settings.
struct SecretKeyHelper {
    /// Takes at most 64 characters, an even number of them; anything else throws.
    static std::string Mix(std::string_view text);
};

}  // namespace JUX
