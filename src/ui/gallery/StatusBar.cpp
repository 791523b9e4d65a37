#include "ui/UIManager.h"
#include "ui/gallery/Gallery.h"
#include "ui/gallery/UIGallery.h"
#include "ui/hud/UIDailyResources.h"
#include "ui/hud/UIMainInfo.h"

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
