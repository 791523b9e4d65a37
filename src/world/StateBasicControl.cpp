#include "session/StateManager.h"

/// The village, or a dungeon. There is nothing in it yet.
class StateBasicControl : public StateBase {};

STATE(StateBasicControl);
