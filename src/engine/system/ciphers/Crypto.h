#pragma once

#include <cstddef>
#include <string>
#include <string_view>

/// Hashes, signatures, ciphers and encodings. Bytes travel in strings. What can't be deciphered or decoded
/// throws `std::runtime_error`, which never quotes its input.
namespace Crypto {

// Digests and signatures are raw bytes; `ToHex` makes them readable.
std::string Md5(std::string_view bytes);
std::string Sha256(std::string_view bytes);
std::string HmacMd5(std::string_view key, std::string_view bytes);
std::string HmacSha1(std::string_view key, std::string_view bytes);
std::string HmacSha256(std::string_view key, std::string_view bytes);

// AES. A key of 16, 24 or 32 bytes chooses the strength; another length throws `std::invalid_argument`.

/// Enciphered and signed, for everything of our own: a changed byte or another key is noticed.
std::string EncryptAesGcm(std::string_view key, std::string_view plain);
std::string DecryptAesGcm(std::string_view key, std::string_view sealed);
/// For formats that are given.
std::string EncryptAesEcb(std::string_view key, std::string_view plain);
std::string DecryptAesEcb(std::string_view key, std::string_view enciphered);

std::string ToBase64(std::string_view bytes);
std::string FromBase64(std::string_view text);
/// In lower case.
std::string ToHex(std::string_view bytes);
std::string FromHex(std::string_view text);

/// Fit for keys.
std::string RandomBytes(std::size_t count);
/// A random id in the usual form of 36 characters.
std::string RandomUuid();

}  // namespace Crypto
