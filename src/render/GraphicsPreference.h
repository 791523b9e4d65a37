#pragma once

/// Chooses how much the pictures may cost the machine. There are no tiers yet.
namespace GraphicsPreference {

inline void Init() {}
inline void Release() {}
/// After every frame.
inline void Update() {}
/// 0 is the lowest tier, 3 the highest.
inline void SetQuality(int /*tier*/) {}
/// The finest grass, on the highest tier only.
inline void ShowGrassInWinter(bool /*active*/) {}

}  // namespace GraphicsPreference
