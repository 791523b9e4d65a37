#pragma once

#include <optional>

#include "engine/core/time/Clock.h"

/// What the player has asked the game library for last. On a slow line it looks as before until the answer is
/// there, and who asks again would pay for what comes next.
template <class Thing>
class AskedLast {
public:
    /// False when this very thing is under way, for as long as an answer may take.
    bool Begin(const Thing& thing) {
        constexpr double patience = 10;
        if (_thing == thing && Clock::Now() < _lapses) return false;
        _thing = thing;
        _lapses = Clock::Now() + patience;
        return true;
    }
    void End() { _thing.reset(); }

private:
    std::optional<Thing> _thing;
    double _lapses = 0;
};
