#pragma once

/// Another tier of quality holds: what it asks of those who draw nothing themselves.
struct OnQualityChanged {
    bool isLowest;
    int removedLevels;  // of detail
    bool vignette;
    float regionScale;  // of the squares in which small things are there
};
/// A scene with a light table has just come: what falls from its sky has to be looked at.
struct OnSceneLit {};
