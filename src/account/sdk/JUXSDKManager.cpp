/*
 * Creates the dispatcher on demand, on an object that outlives scene changes, and leaves the start
 * of the SDK to JUXSDKProcess.
 */
#include "account/sdk/JUXSDKManager.h"

#include "account/JUXSDKProcess.h"

namespace JUX {

JUXSDKManager& JUXSDKManager::Instance() {
    if (!_instance) {
        Object* holder = Object::Create("JUXSDK-Global");
        holder->KeepOverScenes();
        _instance = holder->Add<JUXSDKManager>();
    }
    return *_instance;
}

void JUXSDKManager::Init(Callback<void()> onComplete) {
    JUXSDKProcess::Instance().initSDKProcess(onComplete);
}

}  // namespace JUX
