#pragma once

/// Keeps the software driver in memory until the program's end. It is unloaded otherwise before the leak
/// check runs, which then can't tell whose the driver's own memory was.
void KeepDriverLoaded();
