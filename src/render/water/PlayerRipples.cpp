/*
 * Makes the textures and the camera that the wave simulation shares, and decides when it runs.
 * Start hands them over through static members of WaveRenderer. Update then looks for water at
 * most once a second, but moves the trailer every frame.
 */
#include "render/water/PlayerRipples.h"

#include <algorithm>

#include "engine/core/time/Clock.h"
#include "engine/render/Camera.h"
#include "engine/render/Texture.h"
#include "engine/render/renderers/ModelRenderer.h"
#include "render/GraphicsPreference.h"
#include "render/environment/WeatherFX.h"
#include "render/water/WaterWaveRenderer.h"

COMPONENT(PlayerRipples);

void PlayerRipples::Start() {
    _waves = object->Get<WaterWaveRenderer>();
    constexpr int size = WaveRenderer::resolution;
    WaveRenderer::wavemap = RenderTexture::MakeHalfFloats(size, size);
    WaveRenderer::trailmap = RenderTexture::Make(size, size);
    Object* eye = Object::Create(WaveRenderer::trailCameraName, object);
    auto* camera = eye->Add<Camera>();
    camera->SetOn(false);  // it draws only when it is told to
    WaveRenderer::trailCamera = camera;
}

bool PlayerRipples::IsNearWater(Vector3 player) const {
    constexpr float near = 12;
    return std::ranges::any_of(ModelRenderer::Active(), [&](const ModelRenderer* renderer) {
        if (std::ranges::find(renderer->Materials(), water) == renderer->Materials().end()) return false;
        const Bounds bounds = renderer->GetBounds();
        // Clamping gives the point of the box nearest to the player, or the player's own place
        // inside it. If the box ends at x = 10 and the player stands level with it at 18, the
        // distance is 8, which is near.
        return glm::distance(glm::clamp(player, bounds.min, bounds.max), player) < near;
    });
}

void PlayerRipples::Update() {
    constexpr float belowGround = -0.5f;  // where only the waves' camera looks
    if (!trailer || !_waves) return;
    const Object* player = WeatherFX::around;
    // The search goes through the active renderers, too much for every frame, so the switch can
    // lag by up to a second.
    if (Clock::Now() >= _nextLook) {
        _nextLook = Clock::Now() + 1;
        const bool isFinest = GraphicsPreference::GetQuality() == static_cast<int>(GraphicQuailty::Highest);
        _waves->SetOn(player && isFinest && IsNearWater(player->transform.Position()));
    }
    if (player) trailer->transform.SetPosition(player->transform.Position() + Vector3(0, belowGround, 0));
}
