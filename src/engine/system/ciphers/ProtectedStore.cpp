/*
 * Keeps texts by key in memory and saves the whole map as one AES-GCM file under the device key.
 * Get, Set and Delete first go through TakeOver, which loads the store when needed and brings over
 * a plain copy from the settings. Changes to the map are followed by WriteFile.
 */
#include "engine/system/ciphers/ProtectedStore.h"

#include <exception>
#include <map>

#include "engine/core/Log.h"
#include "engine/core/life/Guarded.h"
#include "engine/system/Files.h"
#include "engine/system/Json.h"
#include "engine/system/Settings.h"
#include "engine/system/ciphers/Crypto.h"
#include "engine/system/ciphers/DeviceKey.h"

namespace ProtectedStore {
namespace {

constexpr std::string_view fileName = "protected";

using Texts = std::map<std::string, std::string, std::less<>>;
Texts texts;
bool loaded = false;

/// False when it failed, which is logged.
bool WriteFile() {
    bool written = false;
    Guarded("writing the protected store", nullptr, [&] {
        Json::object_t document;
        for (const auto& [key, text] : texts)
            document.emplace_back(key, Crypto::ToBase64(text));
        Files::Replace(fileName, Crypto::EncryptAesGcm(DeviceKey(), Json(document).dump()));
        // Stays false when anything above throws.
        written = true;
    });
    return written;
}

/// The plain copy goes only when the enciphered one lies on disk.
void TakeOver(std::string_view key) {
    if (!loaded) Load();
    const std::string plain = Settings::GetText(key);
    if (plain.empty()) return;
    if (!texts.contains(key)) {
        texts.emplace(key, plain);
        if (!WriteFile()) return;
    }
    Settings::Delete(key);
    Settings::Write();
}

}  // namespace

void Load() {
    loaded = false;
    texts.clear();
    const auto sealed = Files::Read(fileName);
    // Fetched outside the try block: a key that can't be read must reach the caller, not make an
    // intact store look broken.
    if (sealed) DeviceKey();  // the same holds for the key
    // Set only after both reads, so after an exception the next use tries again.
    loaded = true;
    if (!sealed) return;
    try {
        const Json document = ParseJson(Crypto::DecryptAesGcm(DeviceKey(), *sealed));
        for (const auto& [key, text] : document.items())
            texts[key] = Crypto::FromBase64(text.get_ref<const std::string&>());
    } catch (const std::exception& error) {
        Log::Error("the file \"{}\" can't be read ({}): it begins anew", fileName, error.what());
        Guarded("putting the broken store aside", nullptr,
                [] { Log::Error("the old file is kept as {}", Files::SetAside(fileName)); });
    }
}

std::string Get(std::string_view key) {
    TakeOver(key);
    const auto found = texts.find(key);
    return found == texts.end() ? std::string() : found->second;
}

void Set(std::string_view key, std::string_view text) {
    TakeOver(key);
    std::string& held = texts[std::string(key)];
    // A new key starts out empty, so setting it to an empty text writes nothing, and Get answers
    // the same either way.
    if (held == text) return;
    held = text;
    WriteFile();
}

void Delete(std::string_view key) {
    // Without this, a copy still in the settings would come back at the next Get.
    TakeOver(key);
    const auto found = texts.find(key);
    if (found == texts.end()) return;
    texts.erase(found);
    WriteFile();
}

}  // namespace ProtectedStore
