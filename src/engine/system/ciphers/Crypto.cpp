/*
 * Wraps OpenSSL's digests, signatures and AES behind functions that take and return strings, and
 * adds text encodings and random values. Digest, Hmac and Run each serve several public functions,
 * which only pick the algorithm. A failed OpenSSL call becomes an exception, so no caller sees a
 * half-made result. Nothing is kept between calls.
 */
#include "engine/system/ciphers/Crypto.h"

#include <algorithm>
#include <memory>
#include <stdexcept>

#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>

namespace Crypto {
namespace {

constexpr std::size_t nonceLength = 12;
constexpr std::size_t tagLength = 16;
constexpr std::size_t blockLength = 16;

const unsigned char* Bytes(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}
unsigned char* Bytes(std::string& text) {
    return reinterpret_cast<unsigned char*>(text.data());
}
// OpenSSL takes many lengths as int. The limit lies a little below the largest int, which leaves
// room for an added block.
int Length(std::string_view text) {
    if (text.size() > 0x7fffff00) throw std::runtime_error("too long to encipher or encode");
    return static_cast<int>(text.size());
}

std::string Digest(const EVP_MD* kind, std::string_view bytes) {
    // Made large enough for the longest digest, then cut to the length that was reported.
    std::string digest(EVP_MAX_MD_SIZE, '\0');
    unsigned int length = 0;
    if (!EVP_Digest(bytes.data(), bytes.size(), Bytes(digest), &length, kind, nullptr))
        throw std::runtime_error("the digest isn't available");
    digest.resize(length);
    return digest;
}

std::string Hmac(const EVP_MD* kind, std::string_view key, std::string_view bytes) {
    std::string signature(EVP_MAX_MD_SIZE, '\0');
    unsigned int length = 0;
    const void* given = key.empty() ? "" : key.data();  // none at all would mean "the key of the call before"
    if (!HMAC(kind, given, Length(key), Bytes(bytes), bytes.size(), Bytes(signature), &length))
        throw std::runtime_error("the signature isn't available");
    signature.resize(length);
    return signature;
}

enum class Mode { Gcm, Ecb };

const EVP_CIPHER* Aes(Mode mode, std::string_view key) {
    using Kind = const EVP_CIPHER* (*)();
    static constexpr Kind kinds[2][3] = {{EVP_aes_128_gcm, EVP_aes_192_gcm, EVP_aes_256_gcm},
                                         {EVP_aes_128_ecb, EVP_aes_192_ecb, EVP_aes_256_ecb}};
    if (key.size() != 16 && key.size() != 24 && key.size() != 32)
        throw std::invalid_argument("an AES key has 16, 24 or 32 bytes");
    // The key length gives the column: 16 / 8 - 2 is 0, 24 gives 1 and 32 gives 2. The enum's
    // order must match the rows.
    return kinds[static_cast<int>(mode)][key.size() / 8 - 2]();
}

/// One pass over a text. The tag is written when enciphering with GCM and tested when deciphering.
std::string Run(Mode mode, bool encrypt, std::string_view key, std::string_view start, std::string_view text,
                std::string* tag = nullptr) {
    const EVP_CIPHER* cipher = Aes(mode, key);
    // Frees the context on every way out, also when Length or the failure below throws.
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  EVP_CIPHER_CTX_free);
    EVP_CIPHER_CTX* run = context.get();
    // ECB pads to full blocks and adds a whole one when the text already fits: 16 bytes become 32.
    std::string result(text.size() + blockLength, '\0');
    int length = 0;
    int rest = 0;
    // The start value's length isn't passed on, so GCM takes its default of 12 bytes, which
    // nonceLength matches. ECB uses none.
    bool good = EVP_CipherInit_ex(run, cipher, nullptr, Bytes(key), Bytes(start), encrypt) &&
                EVP_CipherUpdate(run, Bytes(result), &length, Bytes(text), Length(text));
    // The expected tag must be in place before the final call, which compares it and fails on a
    // difference. Only then may the deciphered text be used.
    if (good && tag && !encrypt)
        good = EVP_CIPHER_CTX_ctrl(run, EVP_CTRL_GCM_SET_TAG, Length(*tag), tag->data());
    good = good && EVP_CipherFinal_ex(run, Bytes(result) + length, &rest);
    // The tag exists only after the final call. The string's size says how many bytes are wanted,
    // so the caller sizes it beforehand.
    if (good && tag && encrypt)
        good = EVP_CIPHER_CTX_ctrl(run, EVP_CTRL_GCM_GET_TAG, Length(*tag), tag->data());
    if (!good)
        throw std::runtime_error(encrypt ? "can't encipher" : "can't decipher: another key, or damaged");
    // Enciphering 20 bytes with ECB gives 16 from the update and 16 from the final call, 32 in
    // all. With GCM the length stays that of the text.
    result.resize(static_cast<std::size_t>(length + rest));
    return result;
}

int HexDigit(char digit) {
    if (digit >= '0' && digit <= '9') return digit - '0';
    if (digit >= 'a' && digit <= 'f') return digit - 'a' + 10;
    if (digit >= 'A' && digit <= 'F') return digit - 'A' + 10;
    throw std::runtime_error("not a hexadecimal text");
}

}  // namespace

std::string Md5(std::string_view bytes) {
    return Digest(EVP_md5(), bytes);
}
std::string Sha256(std::string_view bytes) {
    return Digest(EVP_sha256(), bytes);
}
std::string HmacMd5(std::string_view key, std::string_view bytes) {
    return Hmac(EVP_md5(), key, bytes);
}
std::string HmacSha1(std::string_view key, std::string_view bytes) {
    return Hmac(EVP_sha1(), key, bytes);
}
std::string HmacSha256(std::string_view key, std::string_view bytes) {
    return Hmac(EVP_sha256(), key, bytes);
}

std::string EncryptAesGcm(std::string_view key, std::string_view plain) {
    // Each text needs a new nonce: using one twice under the same key breaks GCM's protection.
    const std::string nonce = RandomBytes(nonceLength);
    std::string tag(tagLength, '\0');
    const std::string enciphered = Run(Mode::Gcm, true, key, nonce, plain, &tag);
    // DecryptAesGcm cuts at these same places. Five plain bytes give 12 + 16 + 5 = 33.
    return nonce + tag + enciphered;
}

std::string DecryptAesGcm(std::string_view key, std::string_view sealed) {
    // Exactly 28 bytes are allowed and stand for an empty text. With fewer, the last substr below
    // would throw an exception of another type.
    if (sealed.size() < nonceLength + tagLength) throw std::runtime_error("can't decipher: too short");
    std::string tag(sealed.substr(nonceLength, tagLength));
    return Run(Mode::Gcm, false, key, sealed.substr(0, nonceLength), sealed.substr(nonceLength + tagLength),
               &tag);
}

std::string EncryptAesEcb(std::string_view key, std::string_view plain) {
    return Run(Mode::Ecb, true, key, {}, plain);
}
std::string DecryptAesEcb(std::string_view key, std::string_view enciphered) {
    return Run(Mode::Ecb, false, key, {}, enciphered);
}

std::string ToBase64(std::string_view bytes) {
    // Five bytes need (5 + 2) / 3 * 4 = 8 characters, plus one for that zero. The resize then
    // drops it.
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');  // a closing zero is written as well
    text.resize(static_cast<std::size_t>(EVP_EncodeBlock(Bytes(text), Bytes(bytes), Length(bytes))));
    return text;
}

std::string FromBase64(std::string_view text) {
    // Counts from the first "=" to the end. Without one, find gives npos and min turns that into
    // the size, so the filling is 0.
    const std::size_t filling = text.size() - std::min(text.find('='), text.size());
    // The decoder reads "=" as a zero value, so a misplaced one has to be caught here.
    const bool onlyAtEnd =
        filling <= 2 && text.substr(text.size() - filling).find_first_not_of('=') == text.npos;
    std::string bytes(text.size() / 4 * 3 + 3, '\0');
    const int length = onlyAtEnd ? EVP_DecodeBlock(Bytes(bytes), Bytes(text), Length(text)) : -1;
    if (length < 0) throw std::runtime_error("not a Base64 text");
    // The decoder counts the filling as bytes: "QUI=" gives 3, less 1 of filling leaves the 2
    // bytes "AB".
    bytes.resize(static_cast<std::size_t>(length) - filling);
    return bytes;
}

std::string ToHex(std::string_view bytes) {
    static constexpr char digits[] = "0123456789abcdef";
    std::string text;
    // Unsigned matters: a negative char would give a negative index. The byte 0xaf is 175, so
    // digits 10 and 15 make "af".
    for (const unsigned char byte : bytes) {
        text += digits[byte / 16];
        text += digits[byte % 16];
    }
    return text;
}

std::string FromHex(std::string_view text) {
    // This also keeps the second digit of each pair within the text.
    if (text.size() % 2) throw std::runtime_error("not a hexadecimal text");
    std::string bytes;
    // "4f" becomes 4 * 16 + 15 = 79. Both cases of letters are taken.
    for (std::size_t place = 0; place < text.size(); place += 2)
        bytes += static_cast<char>(HexDigit(text[place]) * 16 + HexDigit(text[place + 1]));
    return bytes;
}

std::string RandomBytes(std::size_t count) {
    std::string bytes(count, '\0');
    if (RAND_bytes(Bytes(bytes), Length(bytes)) != 1) throw std::runtime_error("no random numbers to be had");
    return bytes;
}

std::string RandomUuid() {
    std::string bytes = RandomBytes(16);
    // Byte 6 keeps its lower half and gets the version 4 in the upper: 0xab becomes 0x4b. Byte 8
    // gets the top bits 10: 0xff becomes 0xbf.
    bytes[6] = static_cast<char>((bytes[6] & 0x0f) | 0x40);  // the marks of a random id
    bytes[8] = static_cast<char>((bytes[8] & 0x3f) | 0x80);
    std::string text = ToHex(bytes);
    // From back to front, so that an inserted dash doesn't shift the places still to come.
    for (const std::size_t place : {20, 16, 12, 8})
        text.insert(place, "-");
    return text;
}

}  // namespace Crypto
