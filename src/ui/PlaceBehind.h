#pragma once

/// A feature's window lies over the village: what would begin there now is for later.
bool IsPlaceBehindWindows();
