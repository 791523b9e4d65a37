#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Log.h"

namespace Log {

/// A line as it was printed.
struct Line {
    Level level;
    std::string text;
};

/// The last lines that went to the terminal since the program's start, the oldest first: for whoever begins
/// to look late.
std::vector<Line> LastLines();
/// How many there were in all.
std::uint64_t LineCount();

}  // namespace Log
