#pragma once

#include <string_view>

#include "engine/core/Log.h"

/// Leads the game from one state to the next. The states come with the session.
namespace StateManager {

/// Begins the state of that class; false when there is none.
inline bool ChangeState(std::string_view state, bool /*reset*/) {
    Log::Warning("there is no game state {} yet", state);
    return false;
}

}  // namespace StateManager
