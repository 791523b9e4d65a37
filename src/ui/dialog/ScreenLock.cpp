/*
 * Ties one counted lock of the screen to the life of an object. The destructor takes its listener
 * out before it unlocks, so that its own release isn't reported as a lift.
 */
#include "ui/dialog/ScreenLock.h"

#include "engine/Frame.h"
#include "ui/dialog/UIScreenBlock.h"

ScreenLock::ScreenLock(Callback<void()> lifted, bool noAnimate) : _lifted(std::move(lifted)) {
    UIScreenBlock::OnUnLockEventOneTime().Add({this, &ScreenLock::OnLifted});
    UIScreenBlock::Lock(true, noAnimate);
}

ScreenLock::~ScreenLock() {
    if (!_holds || Frame::IsQuitting()) return;  // whoever still waits at the end has no screen left
    UIScreenBlock::OnUnLockEventOneTime().Remove({this, &ScreenLock::OnLifted});
    UIScreenBlock::Lock(false);
}

void ScreenLock::OnLifted() {
    _holds = false;
    // The callback may destroy this object, and `_lifted` with it, so a local copy is what runs.
    const Callback<void()> lifted = _lifted;
    lifted();
}
