/*
 * Adds the loading screen, which closes again after 4 seconds, and the `UIAvatarSet` window to the
 * gallery under "Start".
 */
#include "engine/core/time/Timers.h"
#include "render/avatars/UIAvatarSet.h"
#include "session/launch/UILoading.h"
#include "ui/UIManager.h"
#include "ui/gallery/Gallery.h"

namespace {

/// It covers the list, so it goes by itself.
void ShowLoading() {
    constexpr float seconds = 4;
    UIManager::OpenUI<UILoading>();
    UILoading::SetProgress(0.6f, seconds / 2);
    CallLater(UIManager::instance(), seconds, [] { UIManager::CloseUI<UILoading>(); });
}

// The comma expression ends in true, so initializing this constant makes both calls at program
// start.
[[maybe_unused]] const bool added =
    (Gallery::Add("Start", "Loading screen", &ShowLoading),
     Gallery::Add("Start", "New player", [] { UIManager::OpenUI<UIAvatarSet>(); }), true);

}  // namespace
