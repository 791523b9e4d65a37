/*
 * Turns its object further in each `Update`, in step with the time that has passed.
 */
#include "render/objects/AutoRotator.h"

#include "engine/core/Binder.h"
#include "engine/core/time/Clock.h"

COMPONENT(AutoRotator);

void AutoRotator::Bind(Binder& bind) {
    BIND_FIELDS(bind, _axis, _rps);
}

void AutoRotator::Update() {
    // Half a turn a second makes 3.6 degrees in 0.02 s.
    const Quaternion turn = Rotation::FromEuler(_axis * (_rps * 360 * Clock::Delta()));
    object->transform.SetRotation(turn * object->transform.Rotation());
}
