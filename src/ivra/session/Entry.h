#pragma once

namespace entry {

/// Called each time when the client is in the game and knows all about its player:
///
///     const entry::Ready ready([] { TellNews(); });
struct Ready {
    explicit Ready(void (*tell)());
};

}  // namespace entry
