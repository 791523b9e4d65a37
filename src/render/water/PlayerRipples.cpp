#include "render/water/PlayerRipples.h"

#include "engine/render/Camera.h"
#include "engine/render/Texture.h"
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

void PlayerRipples::Update() {
    constexpr float belowGround = -0.5f;  // where only the waves' camera looks
    if (!trailer || !_waves) return;
    const Object* player = WeatherFX::around;
    const bool isFinest = GraphicsPreference::GetQuality() == static_cast<int>(GraphicQuailty::Highest);
    _waves->SetOn(player && isFinest);
    if (player) trailer->transform.SetPosition(player->transform.Position() + Vector3(0, belowGround, 0));
}
