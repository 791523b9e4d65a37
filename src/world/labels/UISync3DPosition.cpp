#include "world/labels/UISync3DPosition.h"

#include "engine/core/Binder.h"
#include "engine/render/Camera.h"
#include "ui/UIManager.h"

COMPONENT(UISync3DPosition);

void UISync3DPosition::Bind(Binder& bind) {
    BIND_FIELDS(bind, _offset3D, _offset2D);
}

void UISync3DPosition::LateUpdate() {
    const Camera* camera = Camera::Main();
    if (_TargetObject && camera) {
        const Vector3 place = _TargetObject->transform.Position() + _offset3D;
        UIManager::SetLocalPositionByScreen(object, Vector2(camera->WorldToScreen(place)) + _offset2D);
        return;
    }
    _TargetObject = nullptr;
    std::exchange(_OnTargetDestroy, nullptr)();
}
