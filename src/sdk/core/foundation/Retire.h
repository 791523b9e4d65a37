#pragma once

#include <memory>
#include <utility>

#include "engine/core/life/Tracked.h"
#include "engine/core/time/Arrivals.h"

namespace JUX {

/// What may have to end while its own code runs: a callback of the game may take the whole SDK down.
class Retirable : public Tracked {
public:
    /// From now on its callbacks do nothing, so answers that are still on their way change nothing.
    void End() { EndLife(); }
};

/// Ends it at once and frees it in a later frame. The pointer is empty afterwards.
template <class T>
void Retire(std::shared_ptr<T>& thing) {
    if (!thing) return;
    thing->End();
    Arrivals::Post([kept = std::exchange(thing, nullptr)] {});
}

}  // namespace JUX
