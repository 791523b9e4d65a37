#include "debug/UICheatCode.h"

#include "engine/script/Script.h"
#include "native/TNativeStruct.h"
#include "player/CacheLoginData.h"
#include "player/VillageVisit.h"

COMPONENT(UICheatCode);

/// Scripts hand lines to the game library's console: `ivra kick 2`. It is made for the first one: before the
/// first frame the library couldn't reach it.
static void Tell(const std::string& line) {
    static Ref<UICheatCode> console;
    if (!console) {
        Object* made = Object::Create("console");
        made->KeepOverScenes();
        console = made->Add<UICheatCode>();
    }
    console->Do(line);
}
[[maybe_unused]] static const bool registered = (Script::AddCommand("ivra", &Tell), true);

REACHED_BY_LIBRARY(UICheatCode) {
    table.Function("Visit", &CheckBeforeEnterVillage);
    table.Function("GoHome", &CacheLoginData::EnterOwnVillage);
}

void UICheatCode::Do(const std::string& line) {
    if (!line.empty()) DoNativeFunction("Do", NString::CreateNString(line));
}
