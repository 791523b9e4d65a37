/*
 * Plays pointers, wheel, keys and text into Input as routines that wait a frame after each change,
 * so that a press and its release never share a frame. Hold leaves the finger down, and Release
 * lifts it.
 */
#include "engine/script/Gestures.h"

#include <stdexcept>

#include "engine/core/time/Clock.h"
#include "engine/input/Input.h"
#include "engine/input/Typing.h"

namespace Script {

static constexpr int mouse = -1, finger = 0, secondFinger = 1;

Routine Drag(Vector2 from, Vector2 to, float seconds) {
    Input::PlayPointer(finger, from, true);
    const double begin = Clock::Now();
    co_await NextFrame();
    // Goes by the clock, so slow frames make fewer and longer steps. With 0 seconds the loop is
    // skipped and nothing is divided by zero.
    while (Clock::Now() - begin < seconds) {
        const float share = static_cast<float>((Clock::Now() - begin) / seconds);
        Input::PlayPointer(finger, from + (to - from) * share, true);
        co_await NextFrame();
    }
    // The loop stops short of the end, so the finger rests exactly there for a frame before it
    // lifts.
    Input::PlayPointer(finger, to, true);
    co_await NextFrame();
    Input::PlayPointer(finger, to, false);
    co_await NextFrame();
}

Routine Tap(Vector2 point) {
    // The finger is down for two frames and up in the third.
    return Drag(point, point, 0);
}

Routine Hold(Vector2 point) {
    Input::PlayPointer(finger, point, true);
    co_await NextFrame();
}

Routine Release() {
    Input::PlayPointer(finger, Input::PointerPosition(), false);
    co_await NextFrame();
}

Routine Pinch(Vector2 middle, float from, float to, float seconds) {
    const auto place = [=](float apart, bool pressed) {
        // 100 apart around x 300 puts the fingers at 250 and 350.
        Input::PlayPointer(finger, middle - Vector2(apart / 2, 0), pressed);
        Input::PlayPointer(secondFinger, middle + Vector2(apart / 2, 0), pressed);
    };
    const double begin = Clock::Now();
    // The first round always shows the starting distance, even with 0 seconds.
    for (float share = 0; share < 1; share = static_cast<float>((Clock::Now() - begin) / seconds)) {
        place(from + (to - from) * share, true);
        co_await NextFrame();
    }
    place(to, true);
    co_await NextFrame();
    place(to, false);
    co_await NextFrame();
}

Routine Wheel(Vector2 place, float notches) {
    // The mouse goes there first, unpressed, so that the wheel turns over that place.
    Input::PlayPointer(mouse, place, false);
    Input::PlayWheel({0, notches});
    co_await NextFrame();
}

Routine PressKey(std::string key) {
    Input::PlayKey(key, true);
    co_await NextFrame();
    Input::PlayKey(key, false);
    co_await NextFrame();
}

Routine Type(std::string text) {
    if (!Typing::Taker()) throw std::runtime_error("no text field takes it: tap one first");
    Input::PlayText(text);
    co_await NextFrame();
}

}  // namespace Script
