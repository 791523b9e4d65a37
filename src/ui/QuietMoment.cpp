/*
 * Measures the time since the last busy frame and says yes once two seconds have passed without
 * one.
 */
#include "ui/QuietMoment.h"

#include <utility>

#include "engine/core/time/Clock.h"
#include "ui/TutorialManager2.h"
#include "ui/UIManager.h"

static bool IsBusy() {
    const UIManager* windows = UIManager::instance();
    if (!windows) return false;
    return UIManager::WindowInFront() || UIManager::IsInterrupted() ||
           UIManager::IsShow(UIManager::HashOf("UITimeline")) || windows->_IsLoading() ||
           TutorialManager2::CheckTeaching();
}

bool QuietMoment::HasCome() {
    constexpr double calm = 2;
    // A frame in which nobody asked starts the wait anew, as it isn't known what was open then.
    const bool wasAsked = std::exchange(_lastAsked, Clock::Frame()) >= Clock::Frame() - 1;
    if (!wasAsked || IsBusy()) _since = Clock::Now();
    return Clock::Now() - _since >= calm;
}
