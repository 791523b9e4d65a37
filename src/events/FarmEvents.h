#pragma once

/// The player takes up a tool: whatever would be in the way goes until `OnFarmActionFinished`, which always
/// comes.
struct OnFarmActionBegun {};
/// The player's character goes from plot to plot. It can be stopped.
struct OnFarmSeriesBegun {};
struct OnFarmActionFinished {};

/// The player has looked at what they caught.
struct OnCatchSeen {};

/// The player has shortened a wait.
struct OnSpeedUp {
    enum class Kind { Product = 1, Building, Animal } What{};
    std::int32_t PKey = 0;      // of the product, or of the building
    std::int32_t CardPKey = 0;  // the item that was used; 0 for diamonds
};
