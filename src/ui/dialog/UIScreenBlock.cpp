/*
 * Counts locks in a static, so they can be taken before the window has been loaded. The first
 * unlock that brings the count to 0 closes the window, and so does the time-out in `Update`.
 * Hiding it, for whatever reason, ends all locks together and tells the listeners.
 */
#include "ui/dialog/UIScreenBlock.h"

#include <utility>

#include "engine/core/time/Clock.h"
#include "ui/UIManager.h"

COMPONENT(UIScreenBlock);

void UIScreenBlock::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, sign);
}

void UIScreenBlock::Lock(bool lock, bool noAnimate, float timeout) {
    if (lock) {
        ++_lockCounter;
        _timeMax = timeout;
        _noAnimate = noAnimate;
        UIManager::OpenUI<UIScreenBlock>();
    } else if (_lockCounter > 0 && --_lockCounter == 0 && UIManager::IsShow<UIScreenBlock>()) {
        UIManager::CloseUI<UIScreenBlock>();  // else it closes itself when it comes
    }
}

void UIScreenBlock::Open() {
    if (_lockCounter == 0) Close();  // unlocked before it was loaded
}

bool UIScreenBlock::Show(bool show, const Opening& open) {
    // Asked before the base class changes what `isShow` answers.
    const bool lifts = isShow() && !show;
    if (show && !isShow()) {
        _time = 0;
        sign->SetActive(false);
    }
    UIBase::Show(show, open);
    if (lifts) {
        // Locks still open are void from here on; an unlock that comes later finds 0 and does
        // nothing.
        _lockCounter = 0;
        // The signal is exchanged before it is raised, so listeners that add themselves meanwhile
        // land in the new one and wait for the next lift.
        const auto told = std::exchange(_onUnLock, std::make_unique<Signal<>>());
        (*told)();
    }
    return show;
}

void UIScreenBlock::Update() {
    constexpr float _timeMarkMax = 1;
    _time += Clock::Delta();
    if (!_noAnimate && _time >= _timeMarkMax) sign->SetActive(true);
    if (_time >= _timeMax) Close();
}
