#pragma once

#include <cstdint>
#include <tuple>

#include "engine/core/time/Clock.h"
#include "session/MessageTable.h"

/// A question that isn't asked again before its answer. On a slow line all looks as before until then, and a
/// second tap would pay for what comes next, or read a refusal. Of several questions the last one counts.
///
///     static AskedOnce<std::uint64_t> collecting;
///     if (collecting.Begin(building)) Q_GetProduct::Do(_instance(), building);
///
/// What brings the answer calls `End`. A message whose answer has the next number is sent by
/// `ZORProtocol::SendOnce`, which sees to all that by itself.
template <class... About>
class AskedOnce {
public:
    /// After so much game time no answer will come, nor on another connection. Where a refusal has none, the
    /// player waits as long.
    explicit AskedOnce(double patience = 10) : _patience(patience) {}

    /// False while the very same waits for its answer.
    bool Begin(const About&... about) {
        if (IsWaiting(about...)) return false;
        _about = {about...};
        _connection = MessageTable::Connection();
        _lapses = Clock::Now() + _patience;
        return true;
    }
    void End() { _lapses = 0; }
    bool IsWaiting(const About&... about) const {
        return Clock::Now() < _lapses && _connection == MessageTable::Connection() &&
               _about == std::tuple<About...>(about...);
    }

private:
    double _patience, _lapses = 0;
    std::uint32_t _connection = 0;
    std::tuple<About...> _about;
};
