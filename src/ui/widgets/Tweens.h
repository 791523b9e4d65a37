#pragma once

#include <vector>

#include "engine/core/Binder.h"

class Tween;

/// Moves its node between two places. Each play begins at its own start.
class FakeTweenPos : public Component {
public:
    /// Nothing moves when it is there already.
    void Play() { Begin(true); }
    void PlayReverse() { Begin(false); }
    void ResetToEnd();
    void ResetToBegin();
    void Stop() { isPlaying = false; }

    void Bind(Binder& bind) override;

protected:
    void Motion() override;

private:
    void Begin(bool forward);

    Vector2 From{0, 0}, To{0, 0};  // from its anchors
    float duringTime = 1, moveTime = 0;
    bool isPlaying = false, direct = true;
};

/// Plays all tweens on its object and below together, by itself each time it is shown.
class TweenGroup : public Component {
public:
    void Play();
    /// Looks for the tweens anew.
    void Reset();
    void Bind(Binder& bind) override;

protected:
    void Enabled() override;

private:
    bool autoReplay = true;
    std::vector<Ref<Tween>> tweens;
};
