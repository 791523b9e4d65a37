/*
 * Keeps atlases in one map by name and looks sprites up through it. The tab sprites go through
 * GetSprite and that through GetAtlas, so a missing atlas is logged once, in GetAtlas.
 */
#include "ui/look/AtlasDatabase.h"

#include <map>

#include "engine/core/Log.h"

namespace AtlasDatabase {

namespace {
std::map<std::string, std::shared_ptr<const Atlas>> atlases;
constexpr const char* sharedAtlas = "UIShareAtlas";
}  // namespace

bool RegisterAtlas(std::shared_ptr<const Atlas> atlas) {
    // The first atlas of a name stays and a later one is turned down. It is asked for its name, so
    // it mustn't be null.
    return atlases.try_emplace(atlas->Name(), atlas).second;
}

void RemoveAtlas(const std::string& atlasName) {
    // Whoever still holds the atlas keeps it alive; an unknown name changes nothing.
    atlases.erase(atlasName);
}

std::shared_ptr<const Atlas> GetAtlas(const std::string& atlasName) {
    const auto found = atlases.find(atlasName);
    if (found != atlases.end()) return found->second;
    Log::Error("沒有指定的 Atlas ：{}", atlasName);
    return nullptr;
}

std::shared_ptr<const Sprite> GetSprite(const std::string& atlasName, const std::string& spriteName) {
    const auto atlas = GetAtlas(atlasName);
    if (!atlas) return nullptr;
    auto sprite = atlas->Find(spriteName);
    if (!sprite) Log::Error("指定的 Atlas 無法找到 Sprite： {} => {}", atlasName, spriteName);
    return sprite;
}

std::shared_ptr<const Sprite> GetTabFocusSprite() {
    return GetSprite(sharedAtlas, "btn_004");
}

std::shared_ptr<const Sprite> GetTabNotFocusSprite() {
    return GetSprite(sharedAtlas, "btn_005");
}

}  // namespace AtlasDatabase
