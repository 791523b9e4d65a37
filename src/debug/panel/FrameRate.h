#pragma once

#include "engine/core/time/Clock.h"

/// Counts frames for those who show how many there are a second.
class FrameRate {
public:
    explicit FrameRate(double every = 0.5) : _every(every) {}

    /// Once a frame. True when there is a new number.
    bool Count() {
        ++_frames;
        const double passed = Clock::Now() - _start;
        if (passed < _every) return false;
        rate = static_cast<float>(_frames / passed);
        _frames = 0;
        _start = Clock::Now();
        return true;
    }

    float rate = 0;

private:
    double _every;  // seconds
    double _start = Clock::Now();
    int _frames = 0;
};
