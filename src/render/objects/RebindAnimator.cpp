/*
 * Waits for the next frame, rebinds the animators below its object and removes itself.
 */
#include "render/objects/RebindAnimator.h"

#include "engine/motion/Animator.h"

COMPONENT(RebindAnimator);

void RebindAnimator::Start() {
    StartRoutine(Rebind());
}

Routine RebindAnimator::Rebind() {
    co_await NextFrame();
    for (Animator* animator : object->GetAllBelow<Animator>(true))
        animator->Rebind();
    Destroy();
}
