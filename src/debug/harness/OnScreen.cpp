/*
 * Hangs the panel under the interface's root, not under its own object, and so has to destroy it
 * itself.
 */
#include "debug/harness/OnScreen.h"

#include "engine/assets/Assets.h"
#include "engine/ui/Interface.h"

COMPONENT(OnScreen);

void OnScreen::Bind(Binder& bind) {
    BIND_FIELDS(bind, panel);
}

void OnScreen::Created() {
    Assets::Instantiate(panel, Interface::Root(), {this, [this](Object* made) { _shown = made; }});
}

void OnScreen::Destroyed() {
    if (_shown) _shown->Destroy();
}
