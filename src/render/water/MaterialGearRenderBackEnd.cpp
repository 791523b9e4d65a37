/*
 * Answers whether the device can draw instances, maps shader names, and turns shadows and fog off
 * around a special picture. The answers are static and work without a component; once one is
 * created, its check for an emulator stands. OnRenderBegin and OnRenderEnd share one set of saved
 * values, so they must come in pairs and not nest: a second begin would save the shadows as 0.
 */
#include "render/water/MaterialGearRenderBackEnd.h"

#include <filesystem>

#include "engine/core/Binder.h"
#include "engine/core/Log.h"
#include "engine/render/Environment.h"
#include "engine/render/Sun.h"
#include "engine/render/Texture.h"
#include "engine/system/Device.h"

COMPONENT(MaterialGearRenderBackEnd);

namespace {

// What was before the special picture
bool tmpfog = false, tmpingoreFog = false;
float oldShadows = 1;
Sun::Shadow oldlightshadow = Sun::Shadow::Soft;

bool HasMotionSensor() {
    // With an error code a path that can't be read counts as missing instead of throwing.
    std::error_code none;
    return std::filesystem::exists("/sys/bus/iio/devices/iio:device0", none);
}
bool CanVibrate() {
    std::error_code none;
    return std::filesystem::exists("/sys/class/leds/vibrator", none) ||
           std::filesystem::exists("/sys/class/timed_output/vibrator", none);
}

}  // namespace

void MaterialGearRenderBackEnd::Bind(Binder& bind) {
    BIND_FIELDS(bind, holdList);
}

void MaterialGearRenderBackEnd::Created() {
    instance = this;
    for (const std::string& shader : holdList)
        if (!shader.empty()) AddShader(shader, shader);
    const auto yes = [](bool value) { return value ? "True" : "False"; };
    if (!mSupportSM3) Log::Warning("SupportSM3: {}", yes(supportSM3()));
    if (mCheckEmulator) {
        mCheckEmulator = CheckEmulator();
        Log::Warning("Is Emulator: {}", yes(mCheckEmulator));
    }
}

void MaterialGearRenderBackEnd::OnRenderBegin(bool ignoreFog, bool) {
    auto& fog = Environment::GetFog();
    // Fog is saved only when it is switched off; the flag kept below tells OnRenderEnd whether to
    // restore it.
    if (ignoreFog) tmpfog = std::exchange(fog.on, false);
    tmpingoreFog = ignoreFog;
    oldShadows = Environment::Quality("shadows");
    Environment::SetQuality("shadows", 0);
    if (Sun* sun = Sun::Find()) oldlightshadow = std::exchange(sun->shadow, Sun::Shadow::None);
}

void MaterialGearRenderBackEnd::OnRenderEnd() {
    if (Sun* sun = Sun::Find()) sun->shadow = oldlightshadow;
    Environment::SetQuality("shadows", oldShadows);
    if (tmpingoreFog) Environment::GetFog().on = tmpfog;
}

bool MaterialGearRenderBackEnd::supportSM3() {
    // Tries to make a tiny texture. Success is remembered, while a failure is tried again at the
    // next call.
    if (!mSupportSM3) mSupportSM3 = RenderTexture::MakeHalfFloats(4, 4) != nullptr;
    return mSupportSM3;
}

bool MaterialGearRenderBackEnd::CheckEmulator() {
    return supportSM3() && Device::IsHandheld() && !HasMotionSensor() && !CanVibrate();
}
bool MaterialGearRenderBackEnd::isSupportEmulator() {
    // The flag starts as true, meaning not yet ruled out. Without an instance it is checked again
    // until it turns false, and then stays so.
    if (!instance && mCheckEmulator) mCheckEmulator = CheckEmulator();
    return mCheckEmulator;
}

void MaterialGearRenderBackEnd::AddShader(std::string shader, const std::string& name) {
    // An existing entry stays as it is, so the first shader given for a name wins.
    shaders.try_emplace(name, shader.empty() ? name : std::move(shader));
}
std::string MaterialGearRenderBackEnd::ShaderFind(const std::string& name) {
    const auto found = shaders.find(name);
    // An unknown name stands for itself, so callers needn't register every shader.
    return found == shaders.end() ? name : found->second;
}
