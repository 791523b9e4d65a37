/*
 * Opens the picture window with the page address and the closing delay that are set on this
 * component.
 */
#include "tutorial/marks/TeachShowImageTutorial.h"

#include "engine/core/Binder.h"
#include "tutorial/UIImageTutorial.h"
#include "ui/UIManager.h"

COMPONENT(TeachShowImageTutorial);

void TeachShowImageTutorial::Bind(Binder& bind) {
    BIND_FIELDS(bind, TutorialAddress, DelayTime);
    BIND_HANDLERS(bind, OpenImageTutorial);
}

void TeachShowImageTutorial::OpenImageTutorial() {
    UIManager::OpenUI<UIImageTutorial>(TutorialAddress, DelayTime);
}
