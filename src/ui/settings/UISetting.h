#pragma once

/// The player's settings. There is no window for them yet.
namespace UISetting {

/// Applies what is stored. What isn't there yet, or all with `clear`, is chosen by the machine first.
inline void ResetAllSetting(bool /*clear*/) {}

}  // namespace UISetting
