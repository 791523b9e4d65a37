#pragma once

#include "native/Ivra.h"
#include "session/TimeComponent.h"

/// The server's clock goes on by as many milliseconds as said, also when real time has overtaken the played
/// one.
inline void PassServerTime(std::uint64_t milliseconds) {
    const std::uint64_t then = TimeComponent::GetServerTime() + milliseconds;
    for (std::uint64_t now; (now = TimeComponent::GetServerTime()) < then;)
        Ivra::Call.Ivra_Update(static_cast<float>(then - now) / 1000);
}
