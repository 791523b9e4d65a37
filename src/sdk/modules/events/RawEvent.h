#pragma once

#include <string>

#include "engine/system/Json.h"

namespace JUX {

/// How much more than its kind an event matters to the caller.
enum class JUXEventEscalation { None, Level1, Level2 };

/// Something that happened, and when.
class RawEvent {
public:
    explicit RawEvent(std::string name, Json value = Json::object());

    const std::string& GetInitTime() const { return _initTime; }

    std::string name;
    Json value;

private:
    std::string _initTime;
};

/// One of the game's. Its name has to be in the event table.
struct JUXEvent : RawEvent {
    using RawEvent::RawEvent;
};

/// One of the SDK's own.
struct InternalEvent : RawEvent {
    using RawEvent::RawEvent;
};

}  // namespace JUX
