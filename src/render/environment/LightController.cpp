/*
 * Blends a scene's light between the entries of a table by season and time of day. A new season or
 * time only begins a blend; the updates that follow move _blendLightData from _preLightData
 * towards the chosen entry and hand it to the fog, the ambient light, the sun, the sky and the
 * colour grading. Start fills both records before the first blend. A choice that the table doesn't
 * have leaves the scene's light as it is.
 */
#include "render/environment/LightController.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Binder.h"
#include "engine/core/time/Clock.h"
#include "engine/math/Blend.h"
#include "engine/render/Environment.h"
#include "engine/render/Material.h"
#include "engine/render/Sun.h"
#include "events/RenderEvents.h"
#include "events/ZOREvent.h"

COMPONENT(LightController);

namespace {

struct SkyNumber {
    const char* name;
    float LightData::*value;
};
// Links properties of the sky material to the fields that feed them, so that SetWorldLight can set
// them in a loop.
constexpr SkyNumber skyNumbers[] = {{"_SunSize", &LightData::SunSize},
                                    {"_SunSizeConvergence", &LightData::SunSizeConvergence},
                                    {"_AtmosphereThickness", &LightData::AtmosphereThickness},
                                    {"_Exposure", &LightData::Exposure}};

/// The sun at each time of day, when nothing else is said: how light it is, and its turn.
struct DefaultLight {
    float value;
    Vector3 turn;
};
// In the order of TimeType: entry 1, Day, is the lightest with 0.8, and entry 3, Night, the
// darkest with 0.2.
constexpr DefaultLight defaultLights[] = {{0.4f, {35, -30, 0}},
                                          {0.8f, {61.546f, -118.154f, -87.901f}},
                                          {0.5f, {145, -30, 0}},
                                          {0.2f, {74.483f, 56.395f, 86.26f}}};

}  // namespace

void LightController::Bind(Binder& bind) {
    BIND_FIELDS(bind, _directionalLight, _SeasonType, _TimeType, _lockSeasonTime, _blendTimeMax,
                _seasonLightDatas, _gradesColors, _timeSetWorldLightStepMax);
}

LightController* LightController::Instance() {
    return _instance && _instance->IsActive() ? _instance.Get() : nullptr;
}

// Its life

void LightController::Enabled() {
    _sky = std::make_shared<Material>("Atmosphere");
    Environment::SetSky(_sky);
    if (_gradesColors) {
        _colorGrading = &PostEffects::GetColorGrading();
        _colorGrading->on = true;
    }
    // The new sky has none of the table's numbers yet, so the next update sets the whole light at
    // once instead of blending.
    _initial = false;
}

void LightController::Start() {
    if (!_directionalLight) _directionalLight = Sun::Find();
    // Both records start as copies of the chosen entry, and the time is already spent, so no blend
    // is pending.
    GetLightData(_SeasonType, _TimeType).CloneTo(_preLightData);
    _preLightData.CloneTo(_blendLightData);
    _blendTime = _blendTimeMax;
    // Set before the event is raised, so that a listener can already get this controller through
    // Instance.
    _instance = this;
    ZOREvent::Raise(OnSceneLit{});
}

void LightController::Disabled() {
    // The settings belong to PostEffects, so they go back to their defaults here instead of
    // keeping this scene's last grading.
    if (_colorGrading) *_colorGrading = {};
    _colorGrading = nullptr;
}

void LightController::Destroyed() {
    // Another controller may have started in the meantime, and then its entry has to stay.
    if (_instance == this) _instance = nullptr;
}

// The table

const LightData* LightController::Find(std::int32_t season, std::int32_t time) const {
    // Both numbers are checked, as seasons may have differing counts of times. A negative one, or
    // one past the end, gives null.
    if (season < 0 || season >= std::ssize(_seasonLightDatas)) return nullptr;
    const auto& times = _seasonLightDatas[static_cast<std::size_t>(season)].TimeLightDatas;
    return time < 0 || time >= std::ssize(times) ? nullptr : &times[static_cast<std::size_t>(time)];
}

LightData LightController::GetLightData(std::int32_t season, std::int32_t time) const {
    const LightData* found = Find(season, time);
    return found ? *found : LightData();
}
void LightController::GetLightData(std::int32_t season, std::int32_t time, LightData& lit) const {
    // Without an entry, lit keeps what it had, unlike the other overload, which returns a default
    // record.
    if (const LightData* found = Find(season, time)) found->CloneTo(lit);
}
void LightController::SetLightData(std::int32_t season, std::int32_t time, const LightData& lit) {
    // The cast only takes off the const that Find adds: the table is a plain member, and this
    // method may change it.
    if (const LightData* found = Find(season, time)) lit.CloneTo(const_cast<LightData&>(*found));
}

void LightController::SetupSeasonLightData(int seasonCount, int timeCount) {
    // Only the number of seasons is compared. A table with as many seasons stays, whatever
    // timeCount says; another one is replaced as a whole.
    if (!_seasonLightDatas.empty() && std::ssize(_seasonLightDatas) == seasonCount) return;
    _seasonLightDatas.assign(static_cast<std::size_t>(std::max(seasonCount, 0)), {});
    for (SeasonLightData& season : _seasonLightDatas)
        for (int time = 0; time < std::min(timeCount, 4); ++time)
            season.TimeLightDatas.emplace_back().InitialLightData(
                defaultLights[time].value, Rotation::FromEuler(defaultLights[time].turn));
}

// Changes

void LightController::SetTimeType(std::int32_t timeType) {
    // Setting the same value again does nothing, so a caller may repeat it without restarting the
    // blend.
    if (std::exchange(_TimeType, timeType) != timeType) BeginSwitchLight();
}
void LightController::SetSeasonType(std::int32_t seasonType) {
    if (std::exchange(_SeasonType, seasonType) != seasonType) BeginSwitchLight();
}
void LightController::BeginSwitchLight() {
    // The blend starts from the mix last reached. A change halfway from day to dusk goes on from
    // that halfway light, without a jump.
    _blendLightData.CloneTo(_preLightData);
    _blendTime = 0;
}

void LightController::UpdateSwitchLight(bool force) {
    const LightData* target = Find(_SeasonType, _TimeType);
    if (!target) return;
    if (force || !_initial) {
        _blendTime = _blendTimeMax;
        SetWorldLight(*target, true);
        // The scene has the target already; this brings _blendLightData to it as well, at a rate
        // of 1, so that the next change starts from what is seen.
        UpdateBlendLight();
        return;
    }
    // A change without a duration has none of its time to spend, and still must be shown.
    const bool isDue = _blendTimeMax <= 0 && _blendTime == 0;
    if (_blendTime >= _blendTimeMax && !isDue) return;
    _blendTime += Clock::Delta();
    const bool isLast = _blendTime >= _blendTimeMax;
    // With a maximum of 1 and updates of 0.4 seconds the time runs 0.4, 0.8, then 1.2, which is
    // cut to 1 so that the blend ends exactly on the target. For a change without a duration, 1
    // marks it as shown; 0 would make it due again.
    if (isLast) _blendTime = isDue ? 1 : _blendTimeMax;
    UpdateBlendLight();
    // The last step is forced, or the final light could fall between two timed changes and never
    // reach the sun and the sky.
    SetWorldLight(_blendLightData, isLast);
}

void LightController::UpdateBlendLight() {
    const LightData* target = Find(_SeasonType, _TimeType);
    if (!target) return;
    const float rate = _blendTimeMax > 0 ? std::clamp(_blendTime / _blendTimeMax, 0.0f, 1.0f) : 1;
    // The blend writes into an existing grading and skips a missing one, so one is made here from
    // the target's.
    if (!_blendLightData._ColorGrading)
        CopyColorGrading(_blendLightData._ColorGrading, target->_ColorGrading.get());
    _blendLightData.Blend(_preLightData, *target, rate);
}

/// Fog and colours follow every frame, all else now and then.
void LightController::SetWorldLight(const LightData& lit, bool force) {
    _initial = true;
    _timeSetWorldLight += Clock::Delta();
    auto& fog = Environment::GetFog();
    // The whole fog is replaced, so its switch is carried over by hand.
    fog = {fog.on, lit.FogColor, lit.FogStart, lit.FogEnd};
    // With a limit of 0.1 and updates of 0.03 seconds, this passes at the fourth, at 0.12.
    if (force || _timeSetWorldLight > _timeSetWorldLightStepMax) {
        _timeSetWorldLight = 0;
        // Colours are as seen on the screen, where twice the light isn't twice the number.
        const float share = std::sqrt(std::max(lit.SkyboxIntensity, 0.0f));
        const auto ambient = [&](Color color) {
            return Color{color.r * share, color.g * share, color.b * share, color.a};
        };
        Environment::AmbientLight() = {ambient(lit.SkyColor), ambient(lit.EquatorColor),
                                       ambient(lit.GroundColor)};
        if (_directionalLight) {
            _directionalLight->color = lit.DirectionalColor;
            _directionalLight->strength = lit.DirectionalIntensity;
            _directionalLight->shadowStrength = lit.ShadowStrength;
            _directionalLight->object->transform.SetLocalRotation(lit.DirectionalRotate);
        }
        if (const auto& sky = Environment::Sky()) {
            for (const SkyNumber& number : skyNumbers)
                sky->Set(number.name, lit.*number.value);
            sky->SetColor("_SkyTint", lit.SkyTint);
            sky->SetColor("_GroundColor", lit.Ground);
        }
    }
    if (!_colorGrading || !lit._ColorGrading) return;
    // The copy overwrites the whole grading, but on and hdr are set by Enabled and SetHDR and have
    // to outlast it.
    const auto [on, hdr] = std::pair(_colorGrading->on, _colorGrading->hdr);
    *_colorGrading = *lit._ColorGrading;
    _colorGrading->on = on;
    _colorGrading->hdr = hdr;
}

void LightController::SetHDR(bool hdr) {
    // Without a grading the wish is dropped, and IsHDR goes on saying false.
    if (_colorGrading) _colorGrading->hdr = hdr;
}
bool LightController::IsHDR() const {
    return _colorGrading && _colorGrading->hdr;
}
