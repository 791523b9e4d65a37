/*
 * Gives a thing its shared life note when one is first needed, and marks it dead at the end.
 */
#include "engine/core/life/Tracked.h"

Life Life::Begin() {
    Life life;
    life._note = new Note;
    return life;
}

void Tracked::BeginLife() const {
    _life = Life::Begin();
}

void Tracked::EndLife() {
    // Without a note `IsAlive()` reads true, so one is made just to be marked dead.
    if (!_life) BeginLife();
    _life.End();
}

const Tracked* Forever() {
    static const Tracked& program = *new Tracked;
    return &program;
}
