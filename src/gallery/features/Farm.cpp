/*
 * Opens the farm's windows; for the owner's one it first writes a made-up card and the matching
 * owner id into shared state.
 */
#include "engine/core/AtStart.h"
#include "farm/FarmInteractService.h"
#include "farm/UIFarmInteract.h"
#include "farm/tools/UIToolsLevel.h"
#include "gallery/Gallery.h"
#include "player/CacheLoginData.h"
#include "ui/UIManager.h"

namespace {

constexpr const char* group = "Farm";

void ShowOwner() {
    constexpr std::uint32_t robin = 900101;
    // Added once and reused on later clicks; the lines below need the instance to exist.
    if (!FarmInteractService::instance) UIManager::instance()->object->Add<FarmInteractService>();
    FarmInteractService::instance->meishi = {.PlayerId = robin, .PlayerLevel = 12, .PKeyProfile = 12};
    FarmInteractService::instance->meishi.RoleName = "Robin";
    CacheLoginData::VillageOwnerId = robin;
    UIManager::OpenUI<UIFarmInteract>();
}

const AtStart farmWindows([] {
    Gallery::Add(group, "Tools' levels", [] { UIManager::OpenUI<UIToolsLevel>(); });
    Gallery::Add(group, "Whose village", &ShowOwner);
});

}  // namespace
