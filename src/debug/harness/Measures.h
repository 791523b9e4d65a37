#pragma once

#include <chrono>

#include "debug/panel/FrameRate.h"
#include "engine/core/Binder.h"

class Text;

// Numbers about the frame, the screen and the line, for test scenes.

/// Frames a second, in the lower left corner. It asks for 60.
class FPS : public Component {
public:
    float timeDelta = 0.5f;  // seconds between two looks
    void Bind(Binder& bind) override;

protected:
    void Created() override;
    void Update() override;

private:
    Ref<Text> label;
    FrameRate _rate;
};

/// Logs how long the updates of a frame take.
class Counter : public Component {
public:
    float StartTime = 1;  // seconds after its start
    void Bind(Binder& bind) override;

protected:
    void Start() override;
    void Update() override;
    void LateUpdate() override;

private:
    using Time = std::chrono::steady_clock;
    void Tell() const;

    Time::time_point _stopwatch;
    Time::duration total{}, last{};
    std::int64_t num = 0;
    double _begin = 0;
    bool _isRunning = false;
};

/// What of the screen can be seen.
class UITEST : public Component {
public:
    void Bind(Binder& bind) override;

protected:
    void Update() override;

private:
    Ref<Text> safeArea, allArea, cutOut, cutOutList;
};

/// How often moves are told to the server.
class UIShowMoveEcho : public Component {
public:
    void Bind(Binder& bind) override;

protected:
    void Update() override;

private:
    Ref<Text> text;
};
