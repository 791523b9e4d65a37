#include "avatar/UIAvatar.h"

#include "world/control/ControlByRaycastV3.h"
#include "world/control/taps/IObjectPointCLick.h"

COMPONENT(UIAvatar);
COMPONENT(UIAvatarTouch);

void UIAvatarTouch::Bind(Binder& bind) {
    UITouchMove::Bind(bind);
    BIND_FIELDS(bind, baseRange, RaycastLong);
}

void UIAvatarTouch::PointerUp(PointerEvent& event) {
    UITouchMove::PointerUp(event);
    if (auto* tapped = ControlByRaycastV3::clickProcess(event.position, RaycastLong, baseRange))
        tapped->OnObjectClick();
}
