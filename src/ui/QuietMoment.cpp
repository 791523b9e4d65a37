#include "ui/QuietMoment.h"

#include <algorithm>
#include <utility>

#include "engine/core/Object.h"
#include "engine/core/time/Clock.h"
#include "ui/TutorialManager2.h"
#include "ui/UIManager.h"

static bool IsBusy() {
    const UIManager* windows = UIManager::instance();
    if (!windows) return false;
    constexpr int levels = 21, questions = 22;
    const auto isShown = [=](int layer) {
        const Object* root = windows->uiLayerTransform(layer);
        return root && std::ranges::any_of(root->Children(), &Object::IsShown);
    };
    return UIManager::WindowInFront() || isShown(levels) || isShown(questions) ||
           UIManager::IsShow(UIManager::HashOf("UITimeline")) || windows->_IsLoading() ||
           TutorialManager2::CheckTeaching();
}

bool QuietMoment::HasCome() {
    constexpr double calm = 2;
    const bool wasAsked = std::exchange(_lastAsked, Clock::Frame()) >= Clock::Frame() - 1;
    if (!wasAsked || IsBusy()) _since = Clock::Now();
    return Clock::Now() - _since >= calm;
}
