#include "farm/UIFarmInteract.h"
#include "farm/tools/UIToolsLevel.h"
#include "gallery/Gallery.h"
#include "ui/UIManager.h"

namespace {

constexpr const char* group = "Farm";

[[maybe_unused]] const bool added = [] {
    Gallery::Add(group, "Tools' levels", [] { UIManager::OpenUI<UIToolsLevel>(); });
    Gallery::Add(group, "Whose village", [] { UIManager::OpenUI<UIFarmInteract>(); });
    return true;
}();

}  // namespace
