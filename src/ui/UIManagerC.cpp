/*
 * Connects both ways: the functions registered here turn the library's calls into messages and the
 * screen lock, while the two guild lookups ask the library through cached functions and convert
 * between `std::string` and `NString`.
 */
#include "ui/UIManagerC.h"

#include "ui/dialog/UIPromptMessage.h"
#include "ui/dialog/UIScreenBlock.h"

COMPONENT(UIManagerC);

REACHED_BY_LIBRARY(UIManagerC) {
    table.Function("CenterMsgByPkey", [](std::int32_t text) { UIPromptMessage::CenterMsg(text); });
    table.Function("CenterMsg", [](NString text) { UIPromptMessage::CenterMsg(text._String()); });
    table.Function("ScreenLockCS", [](bool isLocked) { UIScreenBlock::Lock(isLocked); });
}

std::string UIManagerC::GetGuildStringByID(std::uint64_t id) {
    return ChangeGuildIDToString::Ask(_instance(), id)._String();
}

std::uint64_t UIManagerC::GetGuildIDByString(const std::string& code) {
    return ChangeGuildStringToID::Ask(_instance(), NString::CreateNString(code));
}
