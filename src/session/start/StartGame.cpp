#include "debug/UICheatCode.h"
#include "engine/core/Log.h"
#include "engine/script/Script.h"
#include "native/NCacheData.h"
#include "session/LinkSystem.h"
#include "session/SysPlugin.h"

/// Stands in the first scene and makes the program ready at its first frame.
class StartGame : public Component {
protected:
    void Created() override {
        // Scripts hand lines to the game library's console: `ivra kick 2`.
        Script::AddCommand("ivra", [console = Ref(object->Add<UICheatCode>())](const std::string& line) {
            console->Do(line);
        });
    }

    void Start() override {
        Log::Info("SystemDefine : {}", defines);
        object->Add<NCacheData>();
        SysPlugin* plugin = SysPlugin::instance();
        plugin->DataInit();
        SysPlugin::Sys_ReadLastLanguage();
        SysPlugin::SetResolution(720);
        plugin->Init();
        LinkSystem::instance()->SetLowPowerMode(false);
    }

private:
    /// What this build was made with.
    static constexpr const char* defines = "ALL_SERVER DEFAULT_PATCHSERVER ATTRIBUTION ANALYTICS ADVERTS ";
};

COMPONENT(StartGame);
