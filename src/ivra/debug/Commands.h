#pragma once

#include <functional>
#include <string>
#include <vector>

/// A command of the console, by its first word. A feature adds its own:
///
///     static const Command addItem("additem", [](const Words& words) { ... });
using Words = std::vector<std::string>;

struct Command {
    /// Runs in the next update, with the command itself as the first word.
    Command(std::string name, std::function<void(const Words& words)> run);
};

/// The number at that place, or the other one when there is none.
std::int32_t NumberAt(const Words& words, std::size_t place, std::int32_t otherwise = 0);
