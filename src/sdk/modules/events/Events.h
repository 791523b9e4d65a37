#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace JUX {

enum class EventImportance { Undefined = 0, Basic = 1, Important = 4, Crucial = 7 };

struct Event {
    std::string name;
    EventImportance eventImportance = EventImportance::Undefined;
};

/// The game's events by name, from the built-in text "BraskConfig". One that isn't there never leaves the
/// game.
class Events {
public:
    static Events& SharedInstance();

    /// A missing text leaves the table as it was.
    void Load();
    EventImportance GetEventImportance(std::string_view name) const;

private:
    std::vector<Event> events;
};

}  // namespace JUX
