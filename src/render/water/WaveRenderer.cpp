/*
 * Keeps wave steps more than one interval apart and at most one a frame, leaving the step itself
 * to derived classes.
 */
#include "render/water/WaveRenderer.h"

#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"

void WaveRenderer::Bind(Binder& bind) {
    BIND_FIELDS(bind, shaderWriter, trailer, worldsize);
}

void WaveRenderer::PhysicsUpdate() {
    Log::Warning("PhysicsUpdate NO Impl");
}

void WaveRenderer::LateUpdate() {
    if (Clock::Now() - time <= interval) return;
    PhysicsUpdate();
    time = Clock::Now();
}
