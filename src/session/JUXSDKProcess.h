#pragma once

#include "engine/core/Arrivals.h"
#include "engine/core/Callback.h"

/// The game's side of the SDK's start-up. Comes with the session; until then a start is over at once.
namespace JUXSDKProcess {

inline void initSDKProcess(Callback<void()> initDelegate) {
    Arrivals::Post([=] { initDelegate(); });
}

}  // namespace JUXSDKProcess
