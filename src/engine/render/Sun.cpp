/*
 * Lists the enabled suns in the order they came; `Find` takes the first that is alive.
 */
#include "engine/render/Sun.h"

#include "engine/core/Binder.h"

COMPONENT(Sun);

static std::vector<Sun*>& Suns() {
    // Never freed, so suns that go late still find it.
    static auto& suns = *new std::vector<Sun*>;
    return suns;
}

Sun* Sun::Find() {
    for (Sun* sun : Suns())
        if (sun->IsAlive()) return sun;
    return nullptr;
}

void Sun::Enabled() {
    Suns().push_back(this);
}
void Sun::Disabled() {
    std::erase(Suns(), this);
}

void Sun::Bind(Binder& bind) {
    BIND_FIELDS(bind, color, strength, shadow, shadowStrength);
}
