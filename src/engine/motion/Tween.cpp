/*
 * Drives a share between 0 and 1 over `seconds`, bends it with the curve and leaves it to the
 * subclass to show the result. `Motion` does nothing until a direction is set, and ends by telling
 * `ended`.
 */
#include "engine/motion/Tween.h"

#include <algorithm>

#include "engine/core/time/Clock.h"
#include "engine/motion/ClipPose.h"

COMPONENT(TweenPosition);
COMPONENT(TweenScale);

void Tween::Place(float done) {
    _done = done;
    Show(curve.At(done));
}

void Tween::Motion() {
    if (!_way) return;
    // A frame of 0.5 s with `seconds` 2 moves it by 0.25; without a duration one step goes the
    // whole way.
    const float step = seconds > 0 ? Clock::Delta() / seconds : 1;
    Place(std::clamp(_done + step * static_cast<float>(_way), 0.0f, 1.0f));
    // The clamp gives exactly 0 or 1 at the ends, so comparing floats for equality works here.
    if (_done != (_way > 0 ? 1.0f : 0.0f)) return;
    _way = 0;  // first: the notice may play it again
    ended();
}

void Tween::CopySettings(Tween& from) {
    Binder own, others;
    Bind(own);
    from.Bind(others);
    const LinkMap nothingCopied;
    for (const auto& field : own.fields) {
        const auto* other = others.FindField(field.name);
        // Fields are matched by name and kind. `ended` is left out, so this tween keeps its own
        // listeners.
        if (other && other->kind == field.kind && field.place != &ended)
            field.kind->copy(field.place, other->place, nothingCopied);
    }
}

// Beyond 0 and 1 where the curve swings, so not `Lerp`.

void TweenPosition::Show(float share) {
    SetPlace(*object, from + (to - from) * share);
}
void TweenScale::Show(float share) {
    object->transform.SetLocalScale(from + (to - from) * share);
}

void TweenPosition::Bind(Binder& bind) {
    BIND_FIELDS(bind, from, to, seconds, curve, ended);
}
void TweenScale::Bind(Binder& bind) {
    BIND_FIELDS(bind, from, to, seconds, curve, ended);
}
