#include "ui/UIManagerC.h"

COMPONENT(UIManagerC);

std::string UIManagerC::GetGuildStringByID(std::uint64_t id) {
    return std::get<1>(ChangeGuildIDToString::DoInOut(_instance(), id, {}))._String();
}

std::uint64_t UIManagerC::GetGuildIDByString(const std::string& code) {
    return std::get<1>(ChangeGuildStringToID::DoInOut(_instance(), NString::CreateNString(code), 0));
}
