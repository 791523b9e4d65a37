#include "states/StartGame.h"

#include "debug/UICheatCode.h"
#include "engine/core/Log.h"
#include "engine/script/Script.h"
#include "engine/system/Device.h"
#include "native/NCacheData.h"
#include "session/LinkSystem.h"
#include "session/SysPlugin.h"

COMPONENT(StartGame);

int StartGame::CheckNetWork() {
    return static_cast<int>(Device::NetworkKind());
}

void StartGame::Created() {
    // Scripts hand lines to the game library's console: `ivra kick 2`. It is made for the first one; now the
    // library couldn't reach it yet.
    Script::AddCommand(
        "ivra", [game = Ref(object)](const std::string& line) { game->GetOrAdd<UICheatCode>()->Do(line); });
}

void StartGame::Start() {
    constexpr const char* defines = "ALL_SERVER DEFAULT_PATCHSERVER ATTRIBUTION ANALYTICS ADVERTS ";
    Log::Info("SystemDefine : {}", defines);
    object->Add<NCacheData>();
    SysPlugin* plugin = SysPlugin::instance();
    plugin->DataInit();
    SysPlugin::Sys_ReadLastLanguage();
    SysPlugin::SetResolution(720);
    plugin->Init();
    LinkSystem::instance()->SetLowPowerMode(false);
}
