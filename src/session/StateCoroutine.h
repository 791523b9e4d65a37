#pragma once

#include "common/SceneSingleton.h"
#include "engine/core/time/Routine.h"

/// The states' routines run here: `StateCoroutine::instance()->StartRoutine(Wait());` All of them end when
/// the state changes.
class StateCoroutine : public SceneSingleton<StateCoroutine> {};
