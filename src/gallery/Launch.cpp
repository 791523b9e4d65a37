#include "engine/core/time/Timers.h"
#include "gallery/Gallery.h"
#include "states/UILoading.h"
#include "ui/UIManager.h"

namespace {

/// It covers the list, so it goes by itself.
void ShowLoading() {
    constexpr float seconds = 4;
    UIManager::OpenUI<UILoading>();
    UILoading::SetProgress(0.6f, seconds / 2);
    CallLater(UIManager::instance(), seconds, [] { UIManager::CloseUI<UILoading>(); });
}

[[maybe_unused]] const bool added = (Gallery::Add("Start", "Loading screen", &ShowLoading), true);

}  // namespace
