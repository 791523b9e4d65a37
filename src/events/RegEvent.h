#pragma once

#include "events/ZOREvent.h"

/// An entry in a source file's list of functions that hear of events as long as the program runs:
///
///     const RegEvent listeners[] = {&AskWhatBegins, &ForgetAnswers};
struct RegEvent {
    template <class Event>
    RegEvent(void (*handler)(const Event&)) {
        ZOREvent::Register<Event>(handler);
    }
};
