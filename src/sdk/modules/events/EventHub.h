#pragma once

#include <string>

#include "sdk/core/framework/configuration/JUXConfiguration.h"

namespace JUX {

/// Hands events to their streams.
class EventHub {
public:
    static EventHub& SharedInstance() {
        static EventHub hub;
        return hub;
    }
    void Init(const JUXConfiguration&) {}
    void Uninit() {}
    void OnGameIdChange(const std::string&) {}
    void OnJUXIdChange(const std::string&) {}
};

}  // namespace JUX
