/*
 * Projects the target's place onto the screen after the frame's updates and moves the node there.
 * Without a target or a main camera it lets the target go for good and calls the callback.
 */
#include "world/labels/UISync3DPosition.h"

#include <algorithm>

#include "engine/core/Binder.h"
#include "engine/core/Object.h"
#include "engine/render/Camera.h"
#include "engine/ui/UIRect.h"
#include "ui/UIManager.h"

COMPONENT(UISync3DPosition);

void UISync3DPosition::Bind(Binder& bind) {
    BIND_FIELDS(bind, _offset3D, _offset2D, _leastMargin);
}

void UISync3DPosition::LateUpdate() {
    const Camera* camera = Camera::Main();
    if (_TargetObject && camera) {
        const Vector3 place = _TargetObject->transform.Position() + _offset3D;
        UIManager::SetLocalPositionByScreen(object, Vector2(camera->WorldToScreen(place)) + _offset2D);
        if (_leastMargin != Vector2(0, 0)) StayInside();
        return;
    }
    _TargetObject = nullptr;
    // Emptied before the call, so it is told once and may set a new callback itself.
    std::exchange(_OnTargetDestroy, nullptr)();
}

void UISync3DPosition::StayInside() {
    const Rect all = object->Parent()->Rect()->LocalRect();
    Vector3 place = object->transform.LocalPosition();
    // The margin may be at most half the parent's size, as clamp needs ordered limits. From -400
    // with width 800, a margin of 50 allows -350 to 350.
    place.x = std::clamp(place.x, all.x + _leastMargin.x, all.x + all.width - _leastMargin.x);
    place.y = std::clamp(place.y, all.y + _leastMargin.y, all.y + all.height - _leastMargin.y);
    object->transform.SetLocalPosition(place);
}
