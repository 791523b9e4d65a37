#pragma once

/// Keeps the software driver in memory until the program's end. It is unloaded otherwise before the leak
/// check runs, which then can't tell whose the driver's own memory was.
void KeepDriverLoaded();
/// The software driver takes some megabytes for each frame and frees them. The program keeps them between
/// frames: getting them from the system anew takes a quarter of the drawing's time.
void KeepDriversMemory();
