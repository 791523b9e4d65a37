#include "session/StateCoroutine.h"

COMPONENT(StateCoroutine);

namespace {
Ref<StateCoroutine> host;
}

StateCoroutine* StateCoroutine::instance() {
    return host;
}

void StateCoroutine::Created() {
    host = this;
    object->KeepOverScenes();
}
