/*
 * Lets one tray button serve changing functions: Show stores the function that a later click
 * opens, Clear resets it and hides the button.
 */
#include "hud/SystemInfoBtn.h"

#include "hud/UISystemInfo.h"
#include "ui/look/AutoRawImage.h"

COMPONENT(SystemInfoBtn);

void SystemInfoBtn::Bind(Binder& bind) {
    BIND_FIELDS(bind, icon, RedPoint);
    BIND_HANDLERS(bind, btnClick);
}

void SystemInfoBtn::Show(TutorialUILockType function, const std::string& iconAddress, bool badge) {
    funcType = function;
    // "ui/icons/Bag" gives "Bag"; without a slash npos + 1 wraps to 0 and the whole address is
    // kept.
    object->SetName(iconAddress.substr(iconAddress.rfind('/') + 1));  // scripts tap it by this
    icon->Reload(iconAddress);
    SetBadge(badge);
    object->SetActive(true);
}

void SystemInfoBtn::Clear() {
    funcType = TutorialUILockType::none;
    SetBadge(false);
    object->SetActive(false);
}

void SystemInfoBtn::btnClick() {
    UISystemInfo::ForceCloseSystemTray();
    if (UISystemInfo* tray = UISystemInfo::Instance()) tray->OpenFunction(funcType);
}
