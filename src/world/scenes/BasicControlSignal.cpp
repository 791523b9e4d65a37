/*
 * Lends the village's camera to a bone for the length of a cut-scene. OnPlay remembers how the
 * pivot was turned, AttachCamera may take the camera meanwhile, and OnStop returns it and restores
 * the rotation.
 */
#include "world/scenes/BasicControlSignal.h"

#include <utility>

#include "world/control/UIBasicControlCamera.h"
#include "world/entities/players/PlayerEntity.h"

COMPONENT(BasicControlSignal);
COMPONENT(CameraAnimator);

void CameraAnimator::Bind(Binder& bind) {
    BIND_HANDLERS(bind, Scale0, Scale1, Scale2, Scale3, Scale4);
}

void BasicControlSignal::Bind(Binder& bind) {
    BIND_HANDLERS(bind, AttachCamera);
}

void BasicControlSignal::OnPlay() {
    if (const auto* camera = UIBasicControlCamera::instance())
        cameraRotation = camera->Pivot()->transform.Rotation();
    SignalController::OnPlay();
}

void BasicControlSignal::AttachCamera(std::string name) {
    UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    // The bone is looked for below this object; with an unknown name the camera stays as it was.
    Object* bone = object->FindDeep(name);
    if (!bone || !camera) return;
    camera->Lock({0, 0, 0}, Quaternion(1, 0, 0, 0), 0);
    camera->AttachTransform(bone, bone);
    hasCamera = true;
}

void BasicControlSignal::OnStop() {
    if (UIBasicControlCamera* camera = UIBasicControlCamera::instance()) {
        // Only a camera that was taken is handed back. Clearing the flag lets the next play start
        // afresh.
        if (std::exchange(hasCamera, false)) {
            const PlayerEntity* player = PlayerEntity::mainPlayer();  // none when it ends with the village
            camera->AttachTransform(player ? player->object : nullptr, nullptr);
            camera->Unlock(0);
        }
        camera->Pivot()->transform.SetRotation(cameraRotation);
    }
    SignalController::OnStop();
}
