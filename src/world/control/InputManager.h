#pragma once

namespace InputManager {

/// Seconds that a finger rests on an icon before it drags it away.
inline constexpr float LongPressMaxTime = 0.3f;

}  // namespace InputManager
