#pragma once

#include <memory>
#include <string>

#include "engine/render/Texture.h"

/// The atlases that have been loaded, by name, for code that picks a sprite itself. Each stays until it is
/// removed.
namespace AtlasDatabase {

/// False when there is one of its name.
bool RegisterAtlas(std::shared_ptr<const Atlas> atlas);
void RemoveAtlas(const std::string& atlasName);

// What is missing gives null and a line in the log.
std::shared_ptr<const Atlas> GetAtlas(const std::string& atlasName);
std::shared_ptr<const Sprite> GetSprite(const std::string& atlasName, const std::string& spriteName);

/// Behind the tab that is chosen, and behind the others.
std::shared_ptr<const Sprite> GetTabFocusSprite();
std::shared_ptr<const Sprite> GetTabNotFocusSprite();

}  // namespace AtlasDatabase
