#pragma once

/// Takes what the window system has to tell and plays it to `Input`, with window pixels turned into picture
/// pixels. Gives true when the window was closed.
bool TakeWindowEvents();
