/*
 * Draws a small patch of terrain from above and averages its pixels into one colour. Init builds
 * the camera and its target, GetTerrainColor moves that camera and draws once, and Release drops
 * both. Init releases first, so it can be called again.
 */
#include "render/occlusion/EasyScatterCapture.h"

#include <cmath>

#include "engine/core/Layers.h"
#include "engine/render/Camera.h"
#include "engine/render/Texture.h"
#include "engine/render/renderers/Renderer.h"

EasyScatterCapture& EasyScatterCapture::GetInstance() {
    static auto& capture = *new EasyScatterCapture;
    return capture;
}

void EasyScatterCapture::Init() {
    Release();
    constexpr float seen = 0.05f;  // to each side
    m_Camera = Object::Create("EasyScatterCapture")->Add<Camera>();
    m_Camera->object->transform.SetRotation(Rotation::FromEuler({90, 0, 0}));
    m_Camera->layers = static_cast<int>(Layers::Mask("Terrain"));
    // The half angle has a tangent of 0.05 / 3, which makes about 1.9 degrees in all. It is worked
    // out only here, so a change of Offset.y needs a new Init to keep the patch as wide.
    m_Camera->fieldOfView = glm::degrees(2 * std::atan(seen / Offset.y));
    m_Camera->far = 10;
    m_Camera->showsSky = false;
    m_Camera->SetOn(false);  // it draws only when it is asked
    m_RenderTexture = RenderTexture::Make(128, 128);
}

Color EasyScatterCapture::GetTerrainColor(Vector3 position) {
    if (!m_Camera) return {};
    m_Camera->object->transform.SetPosition(position + Offset);
    m_Camera->target = m_RenderTexture;
    m_Camera->SetOn(true);
    Renderer::DrawWorld(true);
    m_Camera->SetOn(false);
    const auto pixels = m_RenderTexture->ReadPixels();
    Vector4 sum(0);
    for (std::size_t i = 0; i + 3 < pixels.size(); i += 4)
        sum += Vector4(pixels[i], pixels[i + 1], pixels[i + 2], pixels[i + 3]);
    sum /= 255.0f * static_cast<float>(pixels.size() / 4);
    return {sum.x, sum.y, sum.z, sum.w};
}

void EasyScatterCapture::Release() {
    if (m_Camera) m_Camera->object->Destroy();
    m_Camera = nullptr;
    m_RenderTexture = nullptr;
}
