/*
 * Waits until the record of finished lessons is there, then starts the lesson in Tid if it is
 * still to be done.
 */
#include "tutorial/marks/TeachFirstShow.h"

#include "engine/core/Binder.h"
#include "engine/core/time/Timers.h"
#include "ui/TutorialManager2.h"

COMPONENT(TeachFirstShow);

void TeachFirstShow::Bind(Binder& bind) {
    BIND_FIELDS(bind, Tid);
}

void TeachFirstShow::Start() {
    StartRoutine(Begin());
}

Routine TeachFirstShow::Begin() {
    while (!TutorialManager2::IsSyncRecord())  // until then every lesson seems new
        co_await Seconds(1);
    // Another lesson is running: this one isn't started, and the component stays.
    if (TutorialManager2::CheckTeaching()) co_return;
    if (Tid > 0 && !TutorialManager2::CheckTutorialFinishByTid(Tid))
        TutorialManager2::PlayTargetTeach(Tid);
    else
        CallLater({this, &Component::Destroy}, 1);
}
