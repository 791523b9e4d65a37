/*
 * Makes the digests, ciphertexts and keys of the SDK on top of Crypto. A signature takes two
 * stages: the pairs are ordered and joined into one text, and the MD5 of that text is the
 * signature. Mix stands apart: it rearranges hexadecimal digits, then XORs the bytes with a mask
 * that it reads from the deployment settings at each call.
 */
#include "sdk/core/foundation/CipherHelpers.h"

#include <algorithm>
#include <stdexcept>

#include "engine/system/ciphers/Crypto.h"
#include "sdk/core/framework/configuration/Deployment.h"

namespace JUX {
namespace {

/// Whether the first different character of the first name is the larger. That is no order fit for
/// `std::sort`: a name is neither before nor after its own beginning.
bool IsGreater(std::string_view first, std::string_view second) {
    // Bytes are compared unsigned, so those above 127 come after ASCII even where char is signed.
    const auto [a, b] = std::mismatch(first.begin(), first.end(), second.begin(), second.end());
    return a != first.end() && b != second.end() &&
           static_cast<unsigned char>(*a) > static_cast<unsigned char>(*b);
}

std::string SwapPairs(std::string text) {
    for (std::size_t place = 0; place + 1 < text.size(); place += 2)
        std::swap(text[place], text[place + 1]);
    return text;
}

std::string ShiftDigits(std::string text) {
    constexpr std::string_view digits = "0123456789abcdef";
    const int distance = Deployment::Int("mixer.distance");
    for (char& letter : text) {
        const std::size_t found = digits.find(letter);
        const int place = found == digits.npos ? -1 : static_cast<int>(found);
        // The mask wraps round the 16 digits: with a distance of 3, "e" is 14 + 3 = 17 and becomes
        // "1". A character that is no lower-case digit counts as -1.
        letter = digits[static_cast<std::size_t>((place + distance) & 15)];
    }
    return text;
}

}  // namespace

std::string MD5Helper::GetMd5String(std::string_view text) {
    return Crypto::ToHex(Crypto::Md5(text));
}

std::string AESHelper::AESEncrypt(std::string_view text, std::string_view key) {
    return Crypto::ToBase64(Crypto::EncryptAesEcb(key, text));
}
AESHelper::Bytes AESHelper::AESEncrypt(const Bytes& plain, const Bytes& key) {
    const auto textOf = [](const Bytes& bytes) {
        return std::string_view(reinterpret_cast<const char*>(bytes.data()), bytes.size());
    };
    const std::string cipher = Crypto::EncryptAesEcb(textOf(key), textOf(plain));
    const auto* begin = reinterpret_cast<const std::byte*>(cipher.data());
    return {begin, begin + cipher.size()};
}
std::string AESHelper::AESDecrypt(std::string_view base64, std::string_view key) {
    return Crypto::DecryptAesEcb(key, Crypto::FromBase64(base64));
}

std::string TextToSign(const Parameters& parameters) {
    std::vector<const Parameters::Pair*> sorted;
    for (const auto& pair : parameters)
        sorted.push_back(&pair);
    // The result depends on this exact run of neighbour comparisons, so another sorting method
    // could change signatures. "b", "ab", "a" becomes "ab", "a", "b": "b" moves to the end, while
    // "ab" and "a" never swap.
    for (std::size_t end = sorted.size(); end > 1; --end)
        for (std::size_t place = 1; place < end; ++place)
            if (IsGreater(sorted[place - 1]->first, sorted[place]->first))
                std::swap(sorted[place - 1], sorted[place]);
    std::string text;
    for (const auto* pair : sorted)
        text += (text.empty() ? "" : "&") + pair->first + '=' + pair->second.value_or("");
    return text;
}

std::string HTTPParamsSignHelper::SignByOrderAsc(const Parameters& parameters) {
    return MD5Helper::GetMd5String(TextToSign(parameters));
}

std::string SecretKeyHelper::Mix(std::string_view text) {
    std::string joined;
    for (const std::string& piece : Deployment::Texts("mixer.mask"))
        joined += piece;
    const std::string mask = Crypto::FromHex(ShiftDigits(joined));
    std::string bytes = Crypto::FromHex(ShiftDigits(SwapPairs(std::string(text))));
    // Has to come before the loop, which would otherwise read past the end of the mask.
    if (bytes.size() > mask.size()) throw std::invalid_argument("the text is too long to make a key of");
    for (std::size_t place = 0; place < bytes.size(); ++place)
        bytes[place] = static_cast<char>(bytes[place] ^ mask[place]);
    return Crypto::ToHex(bytes);
}

}  // namespace JUX
