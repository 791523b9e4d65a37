/*
 * Loads a table of keys and texts from a built-in JSON file and answers lookups from it. Until
 * Init has run, every key counts as unknown.
 */
#include "account/sdk/Localization.h"

#include <map>

#include "engine/assets/Assets.h"
#include "engine/core/Log.h"
#include "engine/system/Json.h"

namespace {

constexpr const char* PATH = "Localization/CN-zh";
std::map<std::string, std::string> texts;

}  // namespace

void Localization::Init() {
    const auto file = Assets::ReadBuiltIn(std::string(PATH) + ".json");
    // Returns before the clear, so a missing file leaves the texts of an earlier call in place.
    if (!file) return Log::Error("{} Not Found.", PATH);
    texts.clear();
    const Json document = ParseJson(*file);
    for (const auto& [key, text] : document.at("texts").items())
        texts[key] = JsonText(text);
}

std::string Localization::GetText(const std::string& key) {
    const auto found = texts.find(key);
    if (found != texts.end()) return found->second;
    Log::Info("unknow key:{} in {}", key, PATH);
    return "UnKnow Text Key:" + key;
}
