#pragma once

/// Another tier of quality holds: what it asks of those who draw nothing themselves.
struct OnQualityChanged {
    bool isLowest;
    int removedLevels;  // of detail
    bool vignette;
};
/// A scene with a light table has just come: what falls from its sky has to be looked at.
struct OnSceneLit {};
