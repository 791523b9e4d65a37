/*
 * Binds, copies, resets and blends the light of one moment. Two lists of member pointers name the
 * numbers and the colours, and CloneTo and Blend both loop over them, so a new field of these
 * kinds has to join a list as well as Bind, or it is neither copied nor blended. The turn and the
 * colour grading are handled apart. The grading may be missing: copying makes one in the target
 * when the source has one, while blending needs all three to exist.
 */
#include "render/environment/LightData.h"

#include <tuple>

#include "engine/core/Binder.h"
#include "engine/math/Blend.h"

using PostEffects::ColorGrading;

namespace {

constexpr float LightData::*numbers[] = {&LightData::SkyboxIntensity,
                                         &LightData::DirectionalIntensity,
                                         &LightData::ShadowStrength,
                                         &LightData::FogStart,
                                         &LightData::FogEnd,
                                         &LightData::SunSize,
                                         &LightData::SunSizeConvergence,
                                         &LightData::AtmosphereThickness,
                                         &LightData::Exposure};
constexpr Color LightData::*colors[] = {
    &LightData::SkyColor, &LightData::EquatorColor, &LightData::GroundColor, &LightData::DirectionalColor,
    &LightData::FogColor, &LightData::SkyTint,      &LightData::Ground};

/// The settings of a colour grading, in their order.
constexpr std::tuple settings(&ColorGrading::postExposure, &ColorGrading::colorFilter,
                              &ColorGrading::hueShift, &ColorGrading::saturation, &ColorGrading::contrast);

// The settings may differ in type, so they can't be looped over like an array. The action is
// called with one member pointer after another and has to be generic.
void EachSetting(auto action) {
    std::apply([&](auto... setting) { (action(setting), ...); }, settings);
}

}  // namespace

void LightData::Bind(Binder& bind) {
    BIND_FIELDS(bind, SkyColor, EquatorColor, GroundColor, SkyboxIntensity, DirectionalColor,
                DirectionalIntensity, ShadowStrength, DirectionalRotate, FogColor, FogStart, FogEnd, SunSize,
                SunSizeConvergence, AtmosphereThickness, SkyTint, Ground, Exposure);
    // The fields below lie inside the grading, so it must exist before they are bound. Only the
    // values are bound, not their switches.
    if (!_ColorGrading) _ColorGrading = std::make_unique<ColorGrading>();
    bind.AddField("postExposure", _ColorGrading->postExposure.value);
    bind.AddField("colorFilter", _ColorGrading->colorFilter.value);
    bind.AddField("hueShift", _ColorGrading->hueShift.value);
    bind.AddField("saturation", _ColorGrading->saturation.value);
    bind.AddField("contrast", _ColorGrading->contrast.value);
}

void SeasonLightData::Bind(Binder& bind) {
    BIND_FIELDS(bind, TimeLightDatas);
}

void LightData::CloneTo(LightData& target) const {
    // Copying a record onto itself has nothing to do.
    if (this == &target) return;
    for (const auto number : numbers)
        target.*number = this->*number;
    for (const auto color : colors)
        target.*color = this->*color;
    target.DirectionalRotate = DirectionalRotate;
    target._ColorGradingInitial = _ColorGradingInitial;
    // A source without a grading leaves the target's as it was; it doesn't remove it.
    CopyColorGrading(target._ColorGrading, _ColorGrading.get());
}

void LightData::InitialLightData(float value, const Quaternion& rotation) {
    // One number gives plain grey: 0.4 becomes 0.4 for red, green and blue, with full alpha. The
    // grading isn't touched here.
    SkyColor = EquatorColor = GroundColor = DirectionalColor = {value, value, value, 1};
    DirectionalIntensity = SkyboxIntensity = 1;
    ShadowStrength = 0.5f;
    DirectionalRotate = rotation;
    _ColorGradingInitial = false;
    ResetFog();
    ResetSky();
}

void LightData::ResetFog() {
    FogColor = {0.5f, 0.5f, 0.5f, 1};
    FogStart = 0;
    FogEnd = 120;
}

void LightData::ResetSky() {
    SunSize = 0.04f;
    SunSizeConvergence = 4.32f;
    AtmosphereThickness = 1;
    // Bytes are written as shares of 255: 0x47 is 71, so green is about 0.278.
    SkyTint = {0, 0x47 / 255.0f, 0x89 / 255.0f, 1};
    Ground = {0x5e / 255.0f, 0x59 / 255.0f, 0x57 / 255.0f, 1};
    Exposure = 1.3f;
}

void LightData::Blend(const LightData& pre, const LightData& target, float rate) {
    for (const auto number : numbers)
        this->*number = Lerp(pre.*number, target.*number, rate);
    for (const auto color : colors)
        this->*color = Lerp(pre.*color, target.*color, rate);
    // A quaternion and its negative are the same turn. A negative dot product means that the two
    // lie on opposite sides, so one is negated to make the blend take the shorter way.
    const Quaternion to = glm::dot(pre.DirectionalRotate, target.DirectionalRotate) < 0
                              ? -target.DirectionalRotate
                              : target.DirectionalRotate;
    // The weighted sum is shorter than 1 between two different turns, down to about 0.707 halfway
    // when their dot product is 0, so it is brought back to length 1.
    DirectionalRotate = glm::normalize(pre.DirectionalRotate * (1 - rate) + to * rate);
    LerpColorGradingField(_ColorGrading.get(), pre._ColorGrading.get(), target._ColorGrading.get(), rate);
}

void CopyColorGrading(std::unique_ptr<ColorGrading>& target, const ColorGrading* source) {
    // No source means no change, so a grading that the target already has survives.
    if (!source) return;
    if (!target) target = std::make_unique<ColorGrading>();
    // Whole settings are copied, their switches included, into the target's own grading; the two
    // records share nothing afterwards.
    EachSetting([&](auto setting) { (*target).*setting = source->*setting; });
}

void LerpColorGradingField(ColorGrading* blend, const ColorGrading* pre, const ColorGrading* cur,
                           float rate) {
    if (!blend || !pre || !cur) return;
    EachSetting([&](auto setting) {
        auto& blended = blend->*setting;
        blended.value = Lerp((pre->*setting).value, (cur->*setting).value, rate);
        // A switch can't be half on. Up to a rate of 0.5 it stays as it was in blend, which isn't
        // necessarily pre's state; beyond that it takes cur's.
        if (rate > 0.5f) blended.on = (cur->*setting).on;
    });
}
