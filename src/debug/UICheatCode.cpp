/*
 * Runs typed or scripted command lines. A line given to `Do` goes to the client's commands first
 * and then to the game library; `ivra` skips the client and uses `DoNative` directly. Lines come
 * from the text field, its send button or script commands, and `Start` makes the console known to
 * code that asks for `Instance`.
 */
#include "debug/UICheatCode.h"

#include "data/GameDataManager.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/AtStart.h"
#include "engine/core/Log.h"
#include "engine/core/life/Guarded.h"
#include "engine/input/Input.h"
#include "engine/script/Script.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextField.h"
#include "native/TNativeStruct.h"
#include "player/CacheLoginData.h"
#include "player/VillageVisit.h"

COMPONENT(UICheatCode);

REACHED_BY_LIBRARY(UICheatCode) {
    table.Function("Visit", &CheckBeforeEnterVillage);
    table.Function("GoHome", &CacheLoginData::EnterOwnVillage);
}

namespace {

/// Scripts hand lines to the game library's console: `ivra kick 2`. It is made for the first one: before the
/// first frame the library couldn't reach it.
void Tell(const std::string& line) {
    static Ref<UICheatCode> console;
    // Kept over scene changes, so later lines reach the same console.
    if (!console) {
        Object* made = Object::Create("console");
        made->KeepOverScenes();
        console = made->Add<UICheatCode>();
    }
    console->DoNative(line);
}

/// Two of each of the first things of every kind that goes into the block maker.
void AddDBMat(const std::string&) {
    constexpr int mostOfAKind = 10;
    if (!UICheatCode::Instance()) return;
    std::map<std::int32_t, int> counts;
    GameDataManager::LoopTableEX<Itemlist>([&](const Itemlist& item) {
        // Items of kind 0 are passed over uncounted. The count rises before it is compared, so the
        // tenth of a kind still goes through and the eleventh doesn't.
        if (item.ResourceType == 0 || ++counts[item.ResourceType] > mostOfAKind) return;
        const std::string line = fmt::format("additem {} 2", item.Pkey);
        Log::Info("{}", line);
        UICheatCode::Instance()->Do(line);
    });
}

const AtStart cheatCommands([] {
    Script::AddCommand("ivra", &Tell);
    Script::AddCommand("adddbmat", &AddDBMat);
});

bool IsSubmitted() {
    return Input::KeyWentDown("return") || Input::KeyWentDown("keypad enter");
}

}  // namespace

void UICheatCode::Bind(Binder& bind) {
    BIND_FIELDS(bind, _input, _btnSend);
}

void UICheatCode::Start() {
    // A console made in code, as in `Tell`, has neither field nor button; it must still become the
    // instance below.
    if (_input && _btnSend) {
        _btnSend->click.Add({this, [this] { Do(_input->Value()); }});
        _input->endEdit.Add({this, [this](const std::string& line) {
                                 // Editing can end without return or enter; the line then stays in
                                 // the field and isn't run.
                                 if (!IsSubmitted()) return;
                                 Do(line);
                                 _input->SetValueQuietly("");
                             }});
    }
    _instance = this;
}

void UICheatCode::Do(const std::string& line) {
    if (line.empty()) return;
    try {
        DoCS(line);
    } catch (...) {
        return LogException(line, object);
    }
    DoNative(line);
}

std::int32_t UICheatCode::DoCS(const std::string& line) {
    Script::RunCommand(line);
    return 0;
}

void UICheatCode::DoNative(const std::string& line) {
    // Checked here too, since `Tell` comes without passing through `Do`.
    if (!line.empty()) DoNativeFunction("Do", NString::CreateNString(line));
}
