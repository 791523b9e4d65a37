#pragma once

#include <utility>

#include "android/Java.h"

/// A Java class as a test wants it. After it the usual one is there again.
class StandIn {
public:
    explicit StandIn(Java::Class type) : _before(Java::Define(std::move(type))) {}
    StandIn(const StandIn&) = delete;
    ~StandIn() { Java::Define(std::move(_before)); }

private:
    Java::Class _before;
};
