/*
 * Evaluates a curve through keys, and reads one from a name or a list of keys. `ReadValue` checks
 * the list, lets `JoinStraight` fill in slopes that weren't given, and only then builds the curve,
 * which `At` relies on being sorted.
 */
#include "engine/math/Curve.h"

#include <algorithm>
#include <stdexcept>

#include "engine/system/Json.h"

Curve::Curve(std::vector<Key> keys) : _keys(std::move(keys)) {
    // Stable, so keys with equal times keep their order, which decides the value after a jump.
    std::stable_sort(_keys.begin(), _keys.end(), [](auto& a, auto& b) { return a.time < b.time; });
}

float Curve::At(float time) const {
    if (_keys.empty()) return 0;
    // Finds the first key later than `time`, so `span` below is above zero even where keys share a
    // time. With keys at 0, 1, 1 and 2, time 1 starts from the second key at 1.
    const auto after =
        std::upper_bound(_keys.begin(), _keys.end(), time, [](float at, auto& key) { return at < key.time; });
    if (after == _keys.begin()) return _keys.front().value;
    if (after == _keys.end()) return _keys.back().value;
    const Key &a = after[-1], &b = *after;
    const float span = b.time - a.time;
    const float t = (time - a.time) / span, t2 = t * t, t3 = t2 * t;
    // A cubic Hermite curve. Slopes are per second but `t` runs from 0 to 1, hence the factor
    // `span`. Halfway through "in", this gives 0.5 - 0.125 * 2 = 0.25.
    return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * span * a.slopeAfter +
           (3 * t2 - 2 * t3) * b.value + (t3 - t2) * span * b.slopeBefore;
}

namespace {

Curve NamedCurve(const std::string& name) {
    if (name == "linear") return Curve();
    if (name == "smooth") return Curve::Smooth();
    if (name == "in") return Curve({{0, 0, 0, 0}, {1, 1, 2, 2}});
    if (name == "out") return Curve({{0, 0, 2, 2}, {1, 1, 0, 0}});
    throw std::runtime_error("'" + name + "' is no curve: linear, smooth, in and out are");
}

/// Straight lines where the file gives no slopes.
void JoinStraight(std::vector<Curve::Key>& keys, const std::vector<bool>& given) {
    for (std::size_t i = 0; i + 1 < keys.size(); ++i) {
        const float span = keys[i + 1].time - keys[i].time;
        // Equal slopes at both ends make the cubic a straight line. Keys at the same time get 0
        // instead of a division by zero.
        const float slope = span > 0 ? (keys[i + 1].value - keys[i].value) / span : 0;
        if (!given[i]) keys[i].slopeAfter = slope;
        if (!given[i + 1]) keys[i + 1].slopeBefore = slope;
    }
}

}  // namespace

void ReadValue(const Json& from, Curve& to) {
    if (from.is_string()) {
        to = NamedCurve(from.get<std::string>());
        return;
    }
    if (!from.is_array() || from.empty()) throw std::runtime_error("expected a curve's name or its keys");
    std::vector<Curve::Key> keys;
    std::vector<bool> given;
    for (const Json& key : from) {
        if (!key.is_array() || (key.size() != 2 && key.size() != 4))
            throw std::runtime_error("expected [time, value] or [time, value, slopeBefore, slopeAfter]");
        Curve::Key read{key[0].get<float>(), key[1].get<float>()};
        given.push_back(key.size() == 4);
        if (given.back()) read.slopeBefore = key[2].get<float>(), read.slopeAfter = key[3].get<float>();
        // The constructor would sort them, but `JoinStraight` needs neighbours in order before
        // that. Equal times pass and make a jump.
        if (!keys.empty() && read.time < keys.back().time)
            throw std::runtime_error("a curve's keys stand in the order of their times");
        keys.push_back(read);
    }
    JoinStraight(keys, given);
    to = Curve(std::move(keys));
}
