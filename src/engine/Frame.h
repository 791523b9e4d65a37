#pragma once

/// One turn of the program. The order of its steps stands in `Frame.cpp` and nowhere else.
namespace Frame {

/// A frame that lasts so many seconds of game time. `draw` is off for scripts that run fast.
void Run(double seconds, bool draw = true);

/// Something is loading, and each of its steps takes a frame: the next one needn't wait until its picture is
/// due.
void Hurry();
bool IsHurried();

/// The longest that the frames' thread has worked in one frame since the last call, drawing aside: seconds.
double TakeLongest();

/// Ends the program at the end of this frame.
void Quit(int exitCode = 0);
bool IsQuitting();
int ExitCode();

}  // namespace Frame
