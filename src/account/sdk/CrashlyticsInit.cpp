#include "android/Tracking.h"
#include "engine/core/Component.h"
#include "engine/core/Log.h"

namespace {

/// Starts the crash reports, for as long as the program runs.
class CrashlyticsInit : public Component {
    void Start() override {
        object->KeepOverScenes();
        initCrashlytics();
    }
    static void initCrashlytics() {
        CrashReports::Start(+[](std::string_view status) {
            if (status != CrashReports::available)
                Log::Error("Could not resolve all Firebase dependencies: {}", status);
        });
    }
};

COMPONENT(CrashlyticsInit);

}  // namespace
