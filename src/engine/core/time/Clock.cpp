/*
 * Keeps the frame's time in plain values that change only in `Advance()`, so all readers between
 * two calls agree.
 */
#include "engine/core/time/Clock.h"

namespace Clock {
namespace {
double now = 0;
float delta = 0;
int frame = 0;
}  // namespace

float Delta() {
    return delta;
}
double Now() {
    return now;
}
int Frame() {
    return frame;
}

void Advance(double seconds) {
    delta = static_cast<float>(seconds);
    now += seconds;
    ++frame;
}

}  // namespace Clock
