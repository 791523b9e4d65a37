/*
 * Loads the "deployment" settings once and answers lookups by dotted path from that copy. Text and
 * Texts pass what Find gives through Fill, which puts in the local service. Override changes the
 * same copy, so later lookups see it.
 */
#include "sdk/core/framework/configuration/Deployment.h"

#include <algorithm>
#include <stdexcept>
#include <string>

#include "engine/assets/Assets.h"
#include "engine/system/Json.h"
#include "sdk/core/framework/configuration/SettingsFile.h"

namespace JUX {

Json ReadSettingsFile() {
    const auto text = Assets::ReadBuiltIn("JUXSDK/conf.json");
    if (!text) throw std::runtime_error("JUXSDK/conf Not Found.");
    return ParseJson(*text);
}

namespace Deployment {
namespace {

std::string localService;

// Made on first use and never destroyed, so lookups still work while other statics are torn down.
Json& Values() {
    static Json& values = *new Json(ReadSettingsFile().at("deployment"));
    return values;
}

const Json& Find(std::string_view path) {
    const Json* value = &Values();
    for (std::string_view rest = path; !rest.empty();) {
        const std::string name(rest.substr(0, rest.find('.')));
        // "hosts.policies" gives "hosts", then "policies"; the min keeps the last name, which no
        // dot follows, from cutting past the end.
        rest.remove_prefix(std::min(name.size() + 1, rest.size()));
        if (!value->contains(name))
            throw std::runtime_error("the SDK's settings lack deployment." + std::string(path));
        value = &(*value)[name];
    }
    return *value;
}

std::string Fill(std::string text) {
    constexpr std::string_view mark = "{service}";
    const std::size_t place = text.find(mark);
    return place == text.npos ? text : text.replace(place, mark.size(), localService);
}

}  // namespace

std::string Text(std::string_view path) {
    return Fill(JsonText(Find(path)));
}

std::vector<std::string> Texts(std::string_view path) {
    std::vector<std::string> texts;
    for (const Json& text : Find(path))
        texts.push_back(Fill(JsonText(text)));
    return texts;
}

int Int(std::string_view path) {
    return static_cast<int>(JsonInt(Find(path)));
}

void SetLocalService(std::string hostAndPort) {
    localService = std::move(hostAndPort);
}

void Override(const Json& changes) {
    // Nested objects merge name by name, an array is replaced whole, and a null removes its name,
    // so that Find then throws for it.
    Values().merge_patch(changes);
}

}  // namespace Deployment
}  // namespace JUX
