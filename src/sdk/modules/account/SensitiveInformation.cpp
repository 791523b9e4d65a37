#include "sdk/modules/account/SensitiveInformation.h"

#include <cstdlib>

#include "engine/system/Files.h"
#include "engine/system/Json.h"
#include "engine/system/Unicode.h"
#include "engine/system/ciphers/Crypto.h"
#include "sdk/core/foundation/CipherHelpers.h"
#include "sdk/core/foundation/Collections.h"
#include "sdk/core/foundation/UniformLogger.h"
#include "sdk/core/framework/configuration/Deployment.h"

namespace JUX {
namespace {

constexpr const char* obfuscatorTag = "SensitiveInformationObfuscator";

std::u16string ToUtf16(std::string_view text) {
    std::u16string units;
    for (const char32_t character : Unicode::FromUtf8(text)) {
        if (character < 0x10000) {
            units += static_cast<char16_t>(character);
        } else {
            units += static_cast<char16_t>(0xD800 + ((character - 0x10000) >> 10));
            units += static_cast<char16_t>(0xDC00 + (character & 0x3FF));
        }
    }
    return units;
}

/// Even and odd places go into two sums of their own.
std::int32_t Hash(std::string_view text) {
    std::uint32_t sums[2] = {5381, 5381};
    int place = 0;
    for (const char16_t unit : ToUtf16(text)) {
        if (unit == 0) break;
        std::uint32_t& sum = sums[place++ % 2];
        sum = (sum * 33) ^ unit;
    }
    return static_cast<std::int32_t>(sums[0] + sums[1] * 1566083941u);
}

}  // namespace

SensitiveInformation SensitiveInformation::CreateFromJson(std::string_view text) {
    SensitiveInformation record;
    if (text.empty()) return record;
    try {
        const Json object = ParseJson(text);
        record.accessKey = JsonText(object.at("accessKey"));
        if (object.contains("SSOToken") && !object["SSOToken"].is_null())
            record.SSOTokenData = JsonText(object["SSOToken"]);
        return record;
    } catch (const std::exception& error) {
        UniformLogger::Exception("SensitiveInformation", "", error);
        return {};
    }
}

std::string SensitiveInformation::ToJson() const {
    Json object{{"accessKey", accessKey}, {"SSOToken", nullptr}};
    if (SSOTokenData) object["SSOToken"] = *SSOTokenData;
    return JObjectExtend::ToSimpleString(object);
}

SensitiveInformationObfuscator::SensitiveInformationObfuscator(std::string path, std::string id)
    : key(SecretKeyHelper::Mix(Deployment::Text("record_seed"))), path(std::move(path)), id(std::move(id)) {}

void SensitiveInformationObfuscator::SetIndexSeed(const std::string& seed) {
    if (seed == indexSeed) return;
    index = GenerateIndex(seed);
    indexSeed = seed;
}

int SensitiveInformationObfuscator::GenerateIndex(std::string_view seed) {
    const int digit = static_cast<int>(std::abs(std::int64_t{Hash(seed)}) % 10);
    return digit < slots ? digit : 9 - digit;
}

bool SensitiveInformationObfuscator::Write(const SensitiveInformation& record) {
    return WriteData(record.ToJson());
}
SensitiveInformation SensitiveInformationObfuscator::Read() const {
    return SensitiveInformation::CreateFromJson(ReadData());
}

bool SensitiveInformationObfuscator::WriteData(const std::string& text) const {
    if (indexSeed.empty()) return false;
    std::string enciphered;
    try {
        enciphered = AESHelper::AESEncrypt(text, key);
    } catch (const std::exception& error) {
        UniformLogger::Exception(obfuscatorTag, "", error);
        return false;
    }
    UniformLogger::Info(obfuscatorTag, "slots to write: " + std::to_string(slots));
    const std::size_t ending = enciphered.size() - enciphered.find_last_not_of('=') - 1;
    bool isWritten = true;
    for (int slot = 0; slot < slots; ++slot) {
        std::string decoy = GetRandomString(enciphered.size() - ending) + std::string(ending, '=');
        isWritten &= WriteFile(slot == index ? enciphered : decoy, slot);
    }
    return isWritten;
}

bool SensitiveInformationObfuscator::WriteFile(const std::string& text, int slot) const {
    try {
        Files::Replace(FileName(slot), text);
        return true;
    } catch (const std::exception& error) {
        UniformLogger::Exception(obfuscatorTag, "", error);
        return false;
    }
}

std::string SensitiveInformationObfuscator::ReadData() const {
    try {
        std::string record;
        for (int slot = 0; slot < slots; ++slot) {
            const auto text = Files::Read(FileName(slot));
            if (!text) return {};
            if (slot == index) record = *text;
        }
        return AESHelper::AESDecrypt(record, key);
    } catch (const std::exception& error) {
        UniformLogger::Exception(obfuscatorTag, "", error);
        return {};
    }
}

std::string SensitiveInformationObfuscator::FileName(int slot) const {
    return path + "/VITAL" + std::to_string(slot) + id;
}

std::string SensitiveInformationObfuscator::GetRandomString(std::size_t length) {
    constexpr std::string_view alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    std::string text = Crypto::RandomBytes(length);
    for (char& letter : text)
        letter = alphabet[static_cast<unsigned char>(letter) % alphabet.size()];
    return text;
}

}  // namespace JUX
