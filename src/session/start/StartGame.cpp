#include "engine/core/Binder.h"
#include "engine/core/Log.h"
#include "engine/core/Routine.h"
#include "native/NCacheData.h"
#include "session/LinkSystem.h"
#include "session/SysPlugin.h"

/// Stands in the first scene and makes the program ready at its first frame.
class StartGame : public Component {
protected:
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
