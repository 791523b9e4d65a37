/*
 * Simulates ripples on a square of water that travels with the trailer. Each physics step draws
 * the trailer from above into the trailmap, shifts the old waves against its movement, computes
 * the next state, and gives the result to the users of the water material. The maps and the camera
 * must be made elsewhere first. It starts switched off and waits to be switched on.
 */
#include "render/water/WaterWaveRenderer.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/assets/AssetField.h"
#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "engine/render/Camera.h"
#include "engine/render/Texture.h"
#include "engine/render/renderers/Renderer.h"
#include "render/objects/SharedMaterial.h"
#include "render/water/MaterialGearRenderBackEnd.h"

COMPONENT(WaterWaveRenderer);

void WaterWaveRenderer::Bind(Binder& bind) {
    WaveRenderer::Bind(bind);
    BIND_FIELDS(bind, matWater, stopWhenStay, t, mu, intensity, height, fade, decay, intervalTimeMax);
}

void WaterWaveRenderer::Start() {
    SetOn(false);
    Log::Info("{}", object->Name());
}

void WaterWaveRenderer::Destroyed() {
    wavemap = trailmap = nullptr;
}

void WaterWaveRenderer::ForceClear() {
    if (!wavemap) return;
    static const Material nothing("Empty");
    ComputeBlit(*wavemap, nothing);
}

void WaterWaveRenderer::Blit(const RenderTexture& from, const RenderTexture* to, const Material* material) {
    if (to) Renderer::Blit(from, *to, material);
}

void WaterWaveRenderer::ComputeBlit(const RenderTexture& dest, const Material& material) {
    Renderer::Blit(*Texture::White(), dest, &material);
}

/// The trailer alone, from above. The camera stands so high that it sees almost without perspective.
void WaterWaveRenderer::DrawTrail() {
    // At 20 times the width the angle is about 2.9 degrees, whatever worldsize is, and the view is
    // exactly worldsize wide at the trailer's height. With a worldsize of 10 the camera stands 200
    // up and sees from 195 to 205.
    const float high = worldsize * 20;
    Transform& eye = trailCamera->object->transform;
    eye.SetPosition(trailer->transform.Position() + Vector3(0, high, 0));
    eye.SetRotation(Rotation::FromEuler({90, 0, 0}));
    trailCamera->near = high - worldsize / 2;
    trailCamera->far = high + worldsize / 2;
    trailCamera->fieldOfView = glm::degrees(2 * std::atan(worldsize / 2 / high));
    trailCamera->showsSky = false;
    trailCamera->clearColor = {0, 0, 0, 1};
    // Only the trailer's layer is drawn, so whatever else is on that layer and in view stirs the
    // water too.
    trailCamera->layers = static_cast<int>(1u << trailer->Layer());
    trailCamera->target = trailmap;
    MaterialGearRenderBackEnd::OnRenderBegin(true, true);
    Renderer::DrawNow(*trailCamera, shaderWriter);
    MaterialGearRenderBackEnd::OnRenderEnd();
}

/// One who moves makes a wave now and then, one who stands small ones all the time.
float WaterWaveRenderer::PulseAt(Vector3 offset) {
    // Each call that gets past this sets the next time, so call it once per step.
    if (pluseTime >= Clock::Now()) return 0;
    const float away = offset.x * offset.x + offset.z * offset.z;
    pluseTime = Clock::Now() + (away > std::numeric_limits<float>::min() ? intervalTimeMax : 0);
    // The distance is squared: a move of 0.3 and 0.4 gives 0.25, and with intensity 0.1 over 0.05
    // seconds the pulse is 0.5. stopWhenStay is the least distance counted, and interval keeps a
    // tiny time from blowing up the result.
    return std::clamp(intensity * std::max(away, stopWhenStay) / std::max(Clock::Delta(), interval), 0.0f,
                      1.0f);
}

void WaterWaveRenderer::PhysicsUpdate() {
    const Camera* main = Camera::Main();
    if (!trailer || !main || !main->object->IsShown()) return ForceClear();
    if (!wavemap || !trailmap || !trailCamera) return;
    if (!_moved) {
        _moved = RenderTexture::MakeHalfFloats(wavemap->Width(), wavemap->Height());
        _scroll = std::make_shared<Material>("WaveScroll");
        _step = std::make_shared<Material>("WaveStep");
    }
    DrawTrail();

    const Vector3 now = trailer->transform.Position();
    // Zero means that there is no earlier place; without this the first step would shift the waves
    // by the whole position.
    if (prevPos == Vector3(0)) prevPos = now;
    const Vector3 offset = prevPos - now;
    // Pictures have their top row first, which is where z is largest.
    _scroll->Set("_WaveOffset", Vector4(offset.x, -offset.z, 0, 0) / worldsize);
    // The shift goes into a second texture, because a picture can't be read and written in the
    // same pass.
    Blit(*wavemap, _moved.get(), _scroll.get());

    const auto width = static_cast<float>(wavemap->Width());
    const float cell = worldsize / width;
    // These are the usual weights of a damped wave equation for the height now, the one before and
    // each of four neighbours. With mu = 0 and T = 0.25 they are 1, -1 and 0.25, which add up to 1
    // with four neighbours, so level water stays level. T grows with the square of the resolution,
    // and at mu = 0 the waves blow up once it passes 0.5.
    const float T = c * c * t * t / (cell * cell), v = 1 / (t * mu + 2);
    _step->Set("_WaveParam", Vector4(1 / width, v * (4 - 8 * T), v * (t * mu - 2), 2 * T * v));
    _step->Set("_WaveTex_Make", std::shared_ptr<const Texture>(trailmap));
    _step->Set("_WaveMake", Vector4(PulseAt(offset), height, width / worldsize, fade));
    _step->Set("_WaveDecay", decay);
    Blit(*_moved, wavemap.get(), _step.get());

    SetForAllUsers(matWater, "_WaveTex", std::shared_ptr<const Texture>(wavemap));
    // The corner with the smallest x and largest z, then the scale from there. For a worldsize of
    // 10 and a trailer at x = 20, z = 30 this is 15, 35, 0.1, -0.1, which puts the trailer at 0.5,
    // 0.5.
    SetForAllUsers(matWater, "_WaveCoord",
                   Vector4(now.x - worldsize / 2, now.z + worldsize / 2, 1 / worldsize, -1 / worldsize));
    prevPos = now;
}
