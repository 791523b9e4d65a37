#pragma once

/// The frame's clocks. Nothing slows or stops game time, so one frame time serves all.
namespace Clock {

/// Seconds since the frame before.
float Delta();
/// Seconds of game time since the start, the same all through a frame.
double Now();
/// Number of the running frame, from 1.
int Frame();

/// Begins a frame that lasts so many seconds.
void Advance(double seconds);

}  // namespace Clock
