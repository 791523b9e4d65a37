#pragma once

#include "engine/math/Vector.h"

/// Tells presses that come too quickly to be meant for what lies under them by now: these click nobody.
/// Others tell it what has changed there with `Input::EndTaps` and `Input::CameUp`.
namespace QuickTaps {

/// A pointer goes down or up.
void Touch();
/// It goes down there. True when it goes on with quick taps, though something else lies there by now.
bool IsLate(Vector2 press);
/// It had gone down there as one of the quick taps, and these have ended meanwhile.
bool IsOvertaken(Vector2 press);
/// It has gone up there, and whoever was clicked has done what they do.
void Lifted(Vector2 place);
/// Whoever does something else in between looks where to tap next.
void Pause();

}  // namespace QuickTaps
