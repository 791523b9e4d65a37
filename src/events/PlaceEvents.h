#pragma once

#include <cstdint>
#include <string>

#include "engine/core/life/Callback.h"

// Places of the big map that players tell each other of in the chat.

/// Asks the chat to share a place: the player chooses who is to read of it.
struct RequestShareCoordinate {
    std::string PointName;
    std::uint32_t PointNumber = 0;  // its region
    std::int32_t X = 0, Y = 0;      // its cell there, from 1
};
/// Asks the map to show a cell of the region that the player is in: the camera flies there, or the map opens
/// with it.
struct RequestJumpToCoordinate {
    std::int32_t X = 0, Y = 0;  // from 0
    Callback<void()> Leaves;    // told when the way there begins
};
