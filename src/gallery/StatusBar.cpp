/*
 * Adds two windows to the "Village" group; each closes the gallery before it opens, and the comma
 * expression registers both while initialising one constant.
 */
#include "gallery/Gallery.h"
#include "gallery/UIGallery.h"
#include "hud/UIDailyResources.h"
#include "hud/UIMainInfo.h"
#include "ui/UIManager.h"

namespace {

/// In the place of the list.
template <class Window>
void Show() {
    UIManager::CloseUI<UIGallery>();
    UIManager::OpenUI<Window>();
}

[[maybe_unused]] const bool added =
    (Gallery::Add("Village", "Status bar", &Show<UIMainInfo>),
     Gallery::Add("Village", "Help that is left", &Show<UIDailyResources>), true);

}  // namespace
