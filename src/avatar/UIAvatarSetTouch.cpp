/*
 * Turns a drag into a turn of the character or a zoom of the window's camera, measured from the
 * direction and zoom that BeginDrag noted.
 */
#include "avatar/UIAvatarSetTouch.h"

#include "avatar/UIAvatarSet.h"
#include "engine/render/Screen.h"
#include "ui/UIManager.h"
#include "world/entities/players/PlayerEntity.h"

COMPONENT(UIAvatarSetTouch);

void UIAvatarSetTouch::Bind(Binder& bind) {
    UITouchMove::Bind(bind);
    BIND_FIELDS(bind, speedRotate, speedScale);
}

void UIAvatarSetTouch::BeginDrag(PointerEvent& event) {
    UITouchMove::BeginDrag(event);
    if (const auto* window = UIManager::GetUI<UIAvatarSet>()) cameraZoom = window->cameraZoom();
    if (objEntity) objDir = objEntity->direction();
}

void UIAvatarSetTouch::Update() {
    const Vector2 share = touchMove / Screen::Size();
    if (HasFreeSlot()) {
        // A drag of 250 on a screen 1000 wide is a share of 0.25; with speedRotate 180 the
        // direction is objDir less 45.
        if (objEntity && isTouchMoveX) objEntity->SetDirection(objDir - share.x * speedRotate);
    } else if (auto* window = UIManager::GetUI<UIAvatarSet>()) {
        window->CameraZoom(cameraZoom - speedScale * (share.x + share.y), 0);
    }
}
