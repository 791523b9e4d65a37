#pragma once

#include <string>

#include "engine/core/life/Signal.h"
#include "engine/core/life/Tracked.h"

/// A web page that belongs to a window. The system's browser shows it; the window stays open as its frame in
/// the game.
class WebPage : public Tracked {
public:
    /// Told in a later frame, when the page has been handed to the browser.
    Signal<> finished;

    /// False when no browser takes the address.
    bool Load(const std::string& address);
};
