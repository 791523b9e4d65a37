/*
 * Passes clicks on to the current TargetObj, and hides the widget at the first update without one.
 */
#include "world/labels/ShowInfoLinkObj.h"

#include "engine/core/Binder.h"

COMPONENT(ShowInfoLinkObj);

void ShowInfoLinkObj::Bind(Binder& bind) {
    BIND_HANDLERS(bind, clickBtn);
}

void ShowInfoLinkObj::clickBtn(int idx) {
    if (TargetObj) TargetObj->ckickBtn(idx);
}

void ShowInfoLinkObj::Update() {
    if (!TargetObj) object->SetActive(false);
}
