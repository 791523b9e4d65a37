#pragma once

#include "engine/core/Binder.h"
#include "engine/math/Curve.h"

/// Moves something between two values. It stands still until it is told to play.
class Tween : public Component {
public:
    /// Both go on from where it stands. `Stop` leaves it there.
    void PlayForward() { _way = 1; }
    void PlayBackward() { _way = -1; }
    void Stop() { _way = 0; }
    void ToBeginning() { Place(0); }
    void ToEnd() { Place(1); }
    bool IsPlaying() const { return _way != 0; }

    float seconds = 1;
    /// From 0 to 1 in one second, whatever `seconds` says. It may swing beyond both.
    Curve curve;
    /// Told when it arrives at either end.
    Event<> ended;

    /// From, to, seconds and curve of another tween of the same kind.
    void CopySettings(Tween& from);

protected:
    virtual void Show(float share) = 0;
    void Motion() override;

private:
    void Place(float done);

    float _done = 0;
    int _way = 0;
};

/// Within the parent; in the interface, from the anchors.
class TweenPosition : public Tween {
public:
    Vector3 from{0}, to{0};
    void Bind(Binder& bind) override;

private:
    void Show(float share) override;
};

class TweenScale : public Tween {
public:
    Vector3 from{1}, to{1};
    void Bind(Binder& bind) override;

private:
    void Show(float share) override;
};
