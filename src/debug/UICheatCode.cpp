#include "debug/UICheatCode.h"

#include "native/TNativeStruct.h"

COMPONENT(UICheatCode);

void UICheatCode::Do(const std::string& line) {
    if (!line.empty()) DoNativeFunction("Do", NString::CreateNString(line));
}
