#include "quests/TutorialManager2.h"

void TutorialManager2::CheckStepFinish(TeachConditionType) {}

bool TutorialManager2::CheckTeaching() {
    return false;
}

std::int32_t TutorialManager2::GetLockTypeByUI(std::int32_t) {
    return 0;
}

bool TutorialManager2::checkSystemPassTeachLock(std::int32_t sys) {
    return sys == 0;
}

std::int32_t TutorialManager2::lockLanguagePkey() {
    return 0;
}
