/*
 * Reads the theme once, at its first use, and answers from it for colours and styles. ApplyStyles
 * walks down a tree of nodes and replaces each style key by the keys of that style, until none is
 * left.
 */
#include "engine/ui/Theme.h"

#include <map>
#include <stdexcept>
#include <string>

#include "engine/assets/Assets.h"
#include "engine/core/AtStart.h"
#include "engine/core/Log.h"
#include "engine/math/Color.h"
#include "engine/system/Json.h"

namespace Theme {
namespace {

struct File {
    // The transparent comparison lets FindColor look up a string_view without building a string.
    std::map<std::string, Color, std::less<>> colors;
    Json styles = Json::object();
};

File Read() {
    File file;
    const auto text = Assets::ReadBuiltIn("ui/theme.json");
    if (!text) throw std::runtime_error("there is no such file");
    const Json tree = ParseJson(*text);
    // A colour that can't be parsed throws here, and TheFile then logs it and goes on with an
    // empty theme.
    for (const auto& [name, value] : tree.at("colors").items())
        file.colors[name] = ParseColor(value.get<std::string>()).value();
    file.styles = tree.at("styles");
    return file;
}

const File& TheFile() {
    static const File file = [] {
        try {
            return Read();
        } catch (const std::exception& fault) {
            Log::Error("ui/theme.json: {}", fault.what());
            return File();
        }
    }();
    return file;
}

/// Own keys stay at the style's place: some count on what stands before them.
void TakeOver(const std::string& style, Json& node) {
    const auto found = TheFile().styles.find(style);
    if (found == TheFile().styles.end()) return Log::Error("the theme has no style '{}'", style);
    // A style with size 20 and bold, taken by a node with size 30, gives size 30 and bold.
    Json whole = *found;
    for (auto& [key, value] : node.items())
        whole[key] = std::move(value);
    node = std::move(whole);
}

const AtStart colorNames([] { SetColorNames(&FindColor); });

}  // namespace

std::optional<Color> FindColor(std::string_view name) {
    const auto found = TheFile().colors.find(name);
    return found == TheFile().colors.end() ? std::nullopt : std::optional(found->second);
}

void ApplyStyles(Json& node) {
    if (!node.is_object()) return;
    // A style may name another one that it builds on.
    for (auto style = node.find("style"); style != node.end(); style = node.find("style")) {
        const std::string name = style->is_string() ? style->get<std::string>() : "";
        // Removed first, so that a style key found afterwards comes from the style just taken
        // over; with an unknown style the loop ends.
        node.erase(style);
        TakeOver(name, node);
    }
    if (const auto nodes = node.find("nodes"); nodes != node.end())
        for (Json& child : *nodes)
            ApplyStyles(child);
}

}  // namespace Theme
