#include "engine/input/QuickTaps.h"

#include <glm/geometric.hpp>

#include "engine/core/Object.h"
#include "engine/core/time/Clock.h"
#include "engine/input/Dispatch.h"
#include "engine/input/Input.h"

namespace {

/// On one spot. All of them are meant for whom the first one clicks.
struct Taps {
    static constexpr float width = 30;  // of the spot, in picture pixels
    static constexpr double pause = 0.5;

    Vector2 spot{0, 0};
    Ref<Object> meant;
    double until = 0;  // the next one goes on with them before that
    bool haveEnded = false;

    bool Has(Vector2 place) const { return glm::distance(spot, place) < width; }
};

/// What has come up by itself.
struct Newcomer {
    static constexpr double answer = 0.5;  // so soon after a touch it is what the player asked for
    static constexpr double notice = 0.3;  // until then nobody has seen it

    Ref<Object> object;
    double until = 0;
};

// They outlive whoever asks last.
Taps& taps = *new Taps;
Newcomer& newcomer = *new Newcomer;
double lastTouch = -1;

}  // namespace

void QuickTaps::Touch() {
    lastTouch = Clock::Now();
}

bool QuickTaps::IsLate(Vector2 press) {
    const Object* meant = taps.meant;
    const bool isGone = taps.meant.WasSet() && (!meant || meant != Dispatch::ClickTakerAt(taps.spot));
    if (Clock::Now() < taps.until && taps.Has(press) && (isGone || taps.haveEnded)) return true;
    taps = {press, Dispatch::ClickTakerAt(press)};
    taps.haveEnded = taps.meant && Input::IsTooNew(*taps.meant);  // nor is a quick second one for it
    return taps.haveEnded;
}

bool QuickTaps::IsOvertaken(Vector2 press) {
    return taps.haveEnded && taps.Has(press);
}

/// Whoever has dragged looks where to tap next.
void QuickTaps::Lifted(Vector2 place) {
    taps.until = taps.Has(place) ? Clock::Now() + Taps::pause : 0;
}

void QuickTaps::Pause() {
    taps.until = 0;
}

void Input::EndTaps(const Object* in) {
    const Object* meant = taps.meant;
    if (in && (!meant || !meant->IsBelow(in))) return;
    taps.until = Clock::Now() + Taps::pause;
    taps.haveEnded = true;
}

void Input::CameUp(Object* one) {
    const double now = Clock::Now();
    if (lastTouch < 0 || now - lastTouch >= Newcomer::answer) newcomer = {one, now + Newcomer::notice};
}

bool Input::IsTooNew(const Object& touched) {
    if (Clock::Now() >= newcomer.until || !newcomer.object) return false;
    return &touched == newcomer.object || touched.IsBelow(newcomer.object);
}
