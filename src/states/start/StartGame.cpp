/*
 * Sets the program up in a fixed sequence when the first scene starts: the cache component, the
 * plugin's data, language and resolution, the plugin itself, and last the power mode and the sound
 * volumes.
 */
#include "states/start/StartGame.h"

#include "engine/core/Log.h"
#include "engine/system/Device.h"
#include "engine/system/Settings.h"
#include "hud/settings/UISetting.h"
#include "native/NCacheData.h"
#include "session/LinkSystem.h"
#include "session/SysPlugin.h"

COMPONENT(StartGame);

int StartGame::CheckNetWork() {
    // The numbers promised in the header are the enumerators' own values, so they hold only while
    // NetworkKind keeps its order.
    return static_cast<int>(Device::NetworkKind());
}

void StartGame::Start() {
    Log::Info("SystemDefine : {}", SystemDefine::defines);
    object->Add<NCacheData>();
    SysPlugin* plugin = SysPlugin::instance();
    plugin->DataInit();
    SysPlugin::Sys_ReadLastLanguage();
    SysPlugin::SetResolution(720);
    plugin->Init();
    LinkSystem::instance()->SetLowPowerMode(false);
    // The other settings come with the windows, but the first tune doesn't wait for them.
    for (const char* key : {"vol_bg", "vol_ui"})
        if (Settings::Has(key)) UISetting::ResetSetting(key);
}
