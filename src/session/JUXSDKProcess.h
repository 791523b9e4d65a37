#pragma once

#include "engine/core/Arrivals.h"
#include "engine/core/Callback.h"
#include "engine/system/ProtectedStore.h"
#include "engine/system/Settings.h"

/// The game's side of the SDK's start-up. Until it has landed, everybody is the same guest.
namespace JUXSDKProcess {

inline void initSDKProcess(Callback<void()> initDelegate) {
    Settings::SetText("juxID", "10000100");
    ProtectedStore::Set("juxToken", "guest");
    Arrivals::Post([=] { initDelegate(); });
}

}  // namespace JUXSDKProcess
