/*
 * Holds a simple move between two places and a starter for groups of tweens. Begin sets direction
 * and time, then Motion moves the node by the clock until the time is over. TweenGroup remembers
 * the tweens it found, so Reset is needed when others are added later.
 */
#include "ui/widgets/Tweens.h"

#include <algorithm>

#include <glm/geometric.hpp>

#include "engine/core/time/Clock.h"
#include "engine/motion/Tween.h"
#include "engine/ui/UIRect.h"

COMPONENT(FakeTweenPos);
COMPONENT(TweenGroup);

void FakeTweenPos::Bind(Binder& bind) {
    BIND_FIELDS(bind, From, To, duringTime);
    BIND_HANDLERS(bind, Play, PlayReverse);
}

void FakeTweenPos::ResetToEnd() {
    object->Rect()->SetAnchoredPosition(To);
}

void FakeTweenPos::ResetToBegin() {
    object->Rect()->SetAnchoredPosition(From);
}

void FakeTweenPos::Begin(bool forward) {
    direct = forward;
    moveTime = 0;
    // Less than 0.1 from the goal counts as there, and the node is just put exactly onto it.
    // Otherwise the first Motion places it near the start, wherever it was.
    isPlaying = glm::distance(object->Rect()->AnchoredPosition(), forward ? To : From) >= 0.1f;
    if (!isPlaying) forward ? ResetToEnd() : ResetToBegin();
}

void FakeTweenPos::Motion() {
    if (!isPlaying) return;
    moveTime += Clock::Delta();
    // A duration of zero or less finishes at once instead of dividing by it. After 0.5 of 2
    // seconds done is 0.25: a quarter of the way from From, or three quarters when reversed.
    const float done = duringTime > 0 ? std::min(moveTime / duringTime, 1.0f) : 1;
    isPlaying = done < 1;
    object->Rect()->SetAnchoredPosition(From + (To - From) * (direct ? done : 1 - done));
}

void TweenGroup::Bind(Binder& bind) {
    BIND_FIELDS(bind, autoReplay);
    BIND_HANDLERS(bind, Play);
}

void TweenGroup::Enabled() {
    if (autoReplay) Play();
}

void TweenGroup::Reset() {
    const auto found = object->GetAllBelow<Tween>();
    tweens.assign(found.begin(), found.end());
}

void TweenGroup::Play() {
    if (tweens.empty()) Reset();
    for (const Ref<Tween>& tween : tweens) {
        // A remembered tween may be gone by now.
        if (!tween) continue;
        tween->ToBeginning();
        tween->PlayForward();
    }
}
