#include "debug/UICheatCode.h"
#include "engine/core/Routine.h"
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
        object->Add<NCacheData>();
        SysPlugin* plugin = SysPlugin::instance();
        plugin->DataInit();
        SysPlugin::Sys_ReadLastLanguage();
        SysPlugin::SetResolution(720);
        plugin->Init();
        StartRoutine(SetFrameRate());
        LinkSystem::instance()->SetLowPowerMode(false);
    }

private:
    /// Once more after the frame: others may have set it meanwhile.
    Routine SetFrameRate() {
        co_await EndOfFrame();
        SysPlugin::instance()->DefaultFPS();
    }
};

COMPONENT(StartGame);
