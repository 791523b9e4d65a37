/*
 * Makes the component known whose routines `StateManager` stops when a state ends.
 */
#include "session/StateCoroutine.h"

COMPONENT(StateCoroutine);
