#include "ui/dialog/ScreenLock.h"

#include "ui/dialog/UIScreenBlock.h"

ScreenLock::ScreenLock(Callback<void()> lifted, bool noAnimate) : _lifted(std::move(lifted)) {
    UIScreenBlock::OnUnLockEventOneTime().Add({this, &ScreenLock::OnLifted});
    UIScreenBlock::Lock(true, noAnimate);
}

ScreenLock::~ScreenLock() {
    if (!_holds) return;
    UIScreenBlock::OnUnLockEventOneTime().Remove({this, &ScreenLock::OnLifted});
    UIScreenBlock::Lock(false);
}

void ScreenLock::OnLifted() {
    _holds = false;
    const Callback<void()> lifted = _lifted;
    lifted();
}
