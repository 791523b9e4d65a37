#pragma once

#include "render/water/WaveRenderer.h"

/// Ripples on the water around the trailer. It switches itself off when it starts: whoever wants ripples
/// switches it on again.
class WaterWaveRenderer : public WaveRenderer {
public:
    static WaterWaveRenderer* instance() { return _instance; }

    void PhysicsUpdate() override;
    /// The water lies still.
    static void ForceClear();
    /// Draws one texture over another, through the material if there is any. Nothing without a destination.
    static void Blit(const RenderTexture& from, const RenderTexture* to, const Material* material = nullptr);
    /// Fills a texture with what the material reckons.
    static void ComputeBlit(const RenderTexture& dest, const Material& material);

    void Bind(Binder& bind) override;

protected:
    void Created() override { _instance = this; }
    void Enabled() override { _instance = this; }
    void Start() override;
    void Disabled() override { ForceClear(); }
    void Destroyed() override;

private:
    void DrawTrail();
    float PulseAt(Vector3 offset);

    static inline Ref<WaterWaveRenderer> _instance;
    static inline float c = 1;  // speed of the waves

    std::shared_ptr<const Material> matWater;
    float stopWhenStay = 0.5f;
    float t = 0.02f, mu = 0.1f;  // time of a step, damping
    float intensity = 1, height = 1, fade = 10, decay = 0.995f;
    float intervalTimeMax = 0.2f;  // seconds between two waves of one who moves
    double pluseTime = 0;          // of the next wave
    std::shared_ptr<RenderTexture> _moved;
    std::shared_ptr<Material> _scroll, _step;
};
