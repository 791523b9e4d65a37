#pragma once

#include <vector>

#include "engine/system/JsonFwd.h"

/// A value over time, through keys with the slopes on their two sides.
///
/// In a file it is "linear", "smooth", "in" or "out" (from 0 to 1 in one second), or a list of keys:
/// `[time, value]` joined by straight lines, or `[time, value, slopeBefore, slopeAfter]`.
class Curve {
public:
    struct Key {
        float time = 0, value = 0, slopeBefore = 0, slopeAfter = 0;
    };

    /// A straight line from 0 to 1 in one second.
    Curve() : Curve(std::vector<Key>{{0, 0, 1, 1}, {1, 1, 1, 1}}) {}
    /// Sorted by time.
    explicit Curve(std::vector<Key> keys);
    static Curve Smooth() { return Curve({{0, 0, 0, 0}, {1, 1, 0, 0}}); }

    /// Before the first and after the last key their values hold.
    float At(float time) const;
    float Length() const { return _keys.empty() ? 0 : _keys.back().time; }
    const std::vector<Key>& Keys() const { return _keys; }

private:
    std::vector<Key> _keys;
};

void ReadValue(const Json& from, Curve& to);
