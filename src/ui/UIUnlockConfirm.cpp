/*
 * Logs a warning with the context text and, in brackets, the button's text.
 */
#include "ui/UIUnlockConfirm.h"

#include "engine/core/Log.h"

void UIUnlockConfirm::Open(const UnlockResourseList&, const std::string& contextText,
                           const std::string& btnText, std::function<void()>) {
    Log::Warning("UIUnlockConfirm : {} [{}]", contextText, btnText);
}
