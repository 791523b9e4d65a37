/*
 * Switches the panel's object on before the clip that brings it in; the clip that takes it out
 * leaves it on, and hiding is left to listeners of closed.
 */
#include "avatar/card/InfoAnimControl.h"

#include "engine/motion/Animator.h"

COMPONENT(InfoAnimControl);

void InfoAnimControl::Bind(Binder& bind) {
    BIND_FIELDS(bind, closed, CutInAnimation, CutOutAnimation);
    BIND_HANDLERS(bind, CloseEvent);
}

void InfoAnimControl::PlayCutIn() {
    object->SetActive(true);
    object->Get<Animator>()->Play(CutInAnimation);
}

void InfoAnimControl::PlayCutOut() {
    object->Get<Animator>()->Play(CutOutAnimation);
}
