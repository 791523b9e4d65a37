#pragma once

#include <string>

/// What the command line asks for.
struct Options {
    /// Throws and names the word that isn't understood.
    static Options Read(int argc, char** argv);

    bool onlyHelp = false;
    bool headless = false;
    bool fast = false;
    bool gallery = false;
    std::string script;
    std::string data;
    int width = 1280;
    int height = 720;
    bool keepsWindow = false;  // a size was asked for: the game doesn't fill the screen
};
