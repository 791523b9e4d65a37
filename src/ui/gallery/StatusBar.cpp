/*
 * Adds two entries under "Village" to the gallery at program start, opening `UIMainInfo` and
 * `UIDailyResources`.
 */
#include "ui/UIManager.h"
#include "ui/gallery/Gallery.h"
#include "ui/hud/UIDailyResources.h"
#include "ui/hud/UIMainInfo.h"

[[maybe_unused]] static const bool added =
    (Gallery::Add("Village", "Status bar", [] { UIManager::OpenUI<UIMainInfo>(); }),
     Gallery::Add("Village", "Help that is left", [] { UIManager::OpenUI<UIDailyResources>(); }), true);
