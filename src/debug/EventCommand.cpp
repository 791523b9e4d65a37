#include <sstream>
#include <string>

#include "account/sdk/EventCollectionHelper.h"
#include "engine/script/Script.h"

namespace {

/// `event login 100`: so many such events happen in the game.
void PushEvents(const std::string& rest) {
    std::istringstream words(rest);
    std::string name;
    int count = 1;
    words >> name >> count;
    for (count = words ? count : 1; count > 0; --count)
        EventCollectionHelper::SharedInstance().Push(JUX::JUXEvent(name), JUX::JUXEventEscalation::None);
}

[[maybe_unused]] const bool registered = (Script::AddCommand("event", &PushEvents), true);

}  // namespace
