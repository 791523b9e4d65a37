#include "ui/UIManagerC.h"

#include "native/NativeTable.h"
#include "native/Read.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/dialog/UIScreenBlock.h"

COMPONENT(UIManagerC);

REACHED_BY_LIBRARY(UIManagerC) {
    table.Method("CenterMsgByPkey", &UIManagerC::CenterMsgByPkey);
    table.Method("CenterMsg", &UIManagerC::CenterMsg);
    table.Method("ScreenLockCS", &UIManagerC::ScreenLockCS);
}

std::string UIManagerC::GetGuildStringByID(std::uint64_t id) {
    return std::get<1>(ChangeGuildIDToString::DoInOut(_instance(), id, {}))._String();
}

std::uint64_t UIManagerC::GetGuildIDByString(const std::string& code) {
    return std::get<1>(ChangeGuildStringToID::DoInOut(_instance(), NString::CreateNString(code), 0));
}

void UIManagerC::CenterMsgByPkey(void* block) {
    UIPromptMessage::CenterMsg(InpPtrEX::ToStruct<std::int32_t>(block));
}

void UIManagerC::CenterMsg(void* block) {
    UIPromptMessage::CenterMsg(InpPtrEX::ToStruct<NString>(block)._String());
}

void UIManagerC::ScreenLockCS(void* block) {
    UIScreenBlock::Lock(InpPtrEX::ToStruct<std::int32_t>(block) != 0);
}
