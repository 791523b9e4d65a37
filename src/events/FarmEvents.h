#pragma once

/// The player takes up a tool: whatever would be in the way goes until `OnFarmActionFinished`, which always
/// comes.
struct OnFarmActionBegun {};
/// The player's character goes from plot to plot. It can be stopped.
struct OnFarmSeriesBegun {};
struct OnFarmActionFinished {};

/// The player has looked at what they caught.
struct OnCatchSeen {};
