/*
 * Adds two entries under "Village" to the gallery at program start, one opening `UIMapInfo` and
 * one `UIMap`.
 */
#include "ui/UIManager.h"
#include "ui/gallery/Gallery.h"
#include "ui/hud/UIMapInfo.h"
#include "world/map/UIMap.h"

[[maybe_unused]] static const bool added = [] {
    Gallery::Add("Village", "Beside the small map", [] { UIManager::OpenUI<UIMapInfo>(); });
    Gallery::Add("Village", "Local map", [] { UIManager::OpenUI<UIMap>("Map/Village", 4.0f, true); });
    return true;
}();
