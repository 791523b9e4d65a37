/*
 * Works out what a scene looks like for a status, or between two, and writes it to the sun, the
 * surroundings, the picture effects and the shader values. The light is first gathered into a
 * Light by At(), blended if need be, and written out by Show(); the sky and picture settings treat
 * a fixed status as a blend of it with itself. Weather touches light, fog and sky, but not the
 * picture effects. The static setting is written by Init(), apart from any status.
 */
#include "render/environment/SceneSettings.h"

#include <cmath>

#include "engine/assets/AssetField.h"
#include "engine/core/Binder.h"
#include "engine/render/Environment.h"
#include "engine/render/Material.h"
#include "engine/render/Sun.h"
#include "engine/render/Texture.h"
#include "render/environment/SceneGlobals.h"

using Weather = SceneStatus::Weather;

/// As if clouds had come before it.
static Color Dull(Color color, float light) {
    // Colours go seven tenths of the way to their mean and are then dimmed, while alpha stays. (1,
    // 0.4, 0.1) has the mean 0.5 and becomes (0.65, 0.47, 0.38), which a light of 0.5 halves.
    const float grey = (color.r + color.g + color.b) / 3;
    const Color dull = Lerp(color, {grey, grey, grey, color.a}, 0.7f);
    return {dull.r * light, dull.g * light, dull.b * light, dull.a};
}

// The light

void SceneLightSetting::Bind(Binder& bind) {
    BIND_FIELDS(bind, mainLightPitch, mainLightYaw, mainLightColor, mainLightSize, mainLightOcc,
                ambientSkyColor, ambientEquatorColor, ambientGroundColor, ambientMultiple, reflectionColor,
                emissionColor);
}

SceneLightSetting::Light SceneLightSetting::At(SceneStatus status, float weather) const {
    // Changing the copy is enough to switch off both the dimming and the greying below.
    if (isBigMap) status.weather = Weather::Normal;
    // The weather is worked in here already, so Dull() gets a light of 1 further down and only
    // greys; with the weather once more the sun would be dimmed twice.
    const Color sun = mainLightColor.UnderWeather(status, weather);
    return {mainLightPitch.GetValue(status),
            mainLightYaw.GetValue(status),
            mainLightSize.GetValue(status),
            mainLightOcc.GetValue(status),
            ambientMultiple.GetValue(status),
            status.weather == Weather::Normal ? sun : Dull(sun, 1),
            ambientSkyColor.UnderWeather(status, weather),
            ambientEquatorColor.GetValue(status),
            ambientGroundColor.GetValue(status),
            reflectionColor.GetValue(status),
            emissionColor.GetValue(status)};
}

void SceneLightSetting::SetStatus(Sun* light, SceneStatus status, float weather) const {
    if (!isBigMap) SceneGlobalKeys::SetRainKey(status.weather == Weather::Rain);
    // Has to come after the line above, which may just have switched the rain on.
    if (isGuidedFarm) SceneGlobalKeys::SetRainKey(false);
    Show(light, At(status, weather));
}

void SceneLightSetting::LerpStatus(Sun* light, SceneStatus status1, SceneStatus status2, float evaluationVal,
                                   float weather) const {
    // Begins as the first status and is moved towards the second field by field. A new field of
    // Light must join one of the two lists below, or it would keep its first value until the
    // change ends.
    Light shown = At(status1, weather);
    const Light target = At(status2, weather);
    for (const auto number : {&Light::pitch, &Light::yaw, &Light::size, &Light::occ, &Light::multiple})
        shown.*number = Lerp(shown.*number, target.*number, evaluationVal);
    for (const auto color :
         {&Light::main, &Light::sky, &Light::equator, &Light::ground, &Light::reflection, &Light::emission})
        shown.*color = Lerp(shown.*color, target.*color, evaluationVal);
    Show(light, shown);
}

void SceneLightSetting::Show(Sun* light, const Light& shown) {
    const Quaternion rotation = Rotation::FromEuler({shown.pitch, shown.yaw, 0});
    // Without a sun the surroundings and shader values are still set, so the scene keeps its light
    // from all sides.
    if (light) {
        light->object->transform.SetRotation(rotation);
        light->color = shown.main;
    }
    // Colours are as seen on the screen, where twice the light isn't twice the number.
    const float multiple = std::sqrt(std::max(shown.multiple, 0.0f));
    // A multiple of 4 doubles red, green and blue and leaves alpha alone. Negative multiples were
    // raised to 0 before the root, which would give no number for them.
    const auto times = [&](Color color) {
        return Color{color.r * multiple, color.g * multiple, color.b * multiple, color.a};
    };
    // These colours have the multiple worked in. The shader values below get the plain colours and
    // the multiple apart from them.
    Environment::AmbientLight() = {times(shown.sky), times(shown.equator), times(shown.ground)};

    SceneGlobalProps::MainLightColor.Set(shown.main);
    // Forward is +z, so this is the way the light travels, not the way to the sun.
    SceneGlobalProps::MainLightDirection.Set(rotation * Vector3(0, 0, 1));
    // The size is a divisor: 1 gives 32 and 4 gives 8. A table must not hold 0.
    SceneGlobalProps::MainLightSize.Set(32 / shown.size);
    SceneGlobalProps::MainLightOcc.Set(shown.occ);
    SceneGlobalProps::AmbientSky.Set(shown.sky);
    SceneGlobalProps::AmbientEquator.Set(shown.equator);
    SceneGlobalProps::AmbientGround.Set(shown.ground);
    SceneGlobalProps::AmbientMultiple.Set(shown.multiple);
    SceneGlobalProps::ReflectionColor.Set(shown.reflection);
    SceneGlobalProps::EmissionColor.Set(shown.emission);
}

// Copies one cell of each table to another. Weather in either status plays no part, since cells go
// by season and time alone.
void SceneLightSetting::CopyStatus(SceneStatus status1, SceneStatus status2) {
    for (FloatParameter* number :
         {&mainLightPitch, &mainLightYaw, &mainLightSize, &mainLightOcc, &ambientMultiple})
        number->CopyValue(status1, status2);
    for (ColorParameter* color : {&mainLightColor, &ambientSkyColor, &ambientEquatorColor,
                                  &ambientGroundColor, &reflectionColor, &emissionColor})
        color->CopyValue(status1, status2);
}

// The finished picture

void ScenePostProcessSetting::Bind(Binder& bind) {
    BIND_FIELDS(bind, bloomIntensity, bloomThreshold, bloomSoftKnee, postExposure, colorFilter, hueShift,
                saturation, contrast);
}

void ScenePostProcessSetting::LerpStatus(PostEffects::Bloom& bloom, PostEffects::ColorGrading& colorGrading,
                                         SceneStatus status1, SceneStatus status2,
                                         float evaluationVal) const {
    // Takes number and colour tables alike. With the same status at both ends it gives that cell's
    // plain value, which SetStatus() relies on.
    const auto at = [&](const auto& parameter) {
        return parameter.LerpValue(status1, status2, evaluationVal);
    };
    // Only the values are written; whether the effects are on is up to SceneManager.
    bloom.intensity.value = at(bloomIntensity);
    bloom.threshold.value = at(bloomThreshold);
    bloom.softKnee.value = at(bloomSoftKnee);
    colorGrading.postExposure.value = at(postExposure);
    colorGrading.colorFilter.value = at(colorFilter);
    colorGrading.hueShift.value = at(hueShift);
    colorGrading.saturation.value = at(saturation);
    colorGrading.contrast.value = at(contrast);
}

void ScenePostProcessSetting::CopyStatus(SceneStatus status1, SceneStatus status2) {
    for (FloatParameter* number :
         {&bloomIntensity, &bloomThreshold, &bloomSoftKnee, &postExposure, &hueShift, &saturation, &contrast})
        number->CopyValue(status1, status2);
    colorFilter.CopyValue(status1, status2);
}

// Fog and sky

void SceneSkySetting::Bind(Binder& bind) {
    BIND_FIELDS(bind, mainLightStrength, shadowStrength, fogStart, fogEnd, fogColor, skyTop, skyHorizon,
                skyBottom);
}

void SceneSkySetting::LerpStatus(Sun* light, SceneStatus status1, SceneStatus status2, float evaluationVal,
                                 float weather) const {
    const bool hasWeather = !SceneLightSetting::isBigMap;
    const auto isDull = [&](SceneStatus status) { return hasWeather && status.weather != Weather::Normal; };
    const auto number = [&](const FloatParameter& parameter) {
        return parameter.LerpValue(status1, status2, evaluationVal);
    };
    const auto color = [&](const ColorParameter& parameter) {
        const auto at = [&](SceneStatus status) {
            const Color value = parameter.GetValue(status);
            // Each end is dulled by its own weather before the two are blended, so clouds draw in
            // gradually even when season and time stay the same.
            return isDull(status) ? Dull(value, weather) : value;
        };
        return Lerp(at(status1), at(status2), evaluationVal);
    };
    // 1 under a clear sky, 0 under any other weather, and between them during a change.
    const float clear = Lerp(isDull(status1) ? 0.0f : 1.0f, isDull(status2) ? 0.0f : 1.0f, evaluationVal);
    if (light) {
        light->strength = number(mainLightStrength);
        // Clouds leave 45 percent of the shadow: 0.75 becomes 0.3375, and about 0.54 when the sky
        // is half clear.
        light->shadowStrength = number(shadowStrength) * (0.45f + 0.55f * clear);
    }
    Environment::GetFog() = {true, color(fogColor), number(fogStart), number(fogEnd)};
    const auto& sky = Environment::Sky();
    // Sun and fog are done by now, so a scene without a sky loses only the colours and stars.
    if (!sky) return;
    sky->SetColor("top", color(skyTop));
    sky->SetColor("horizon", color(skyHorizon));
    sky->SetColor("bottom", color(skyBottom));
    const float night = Lerp(status1.IsNight() ? 1.0f : 0.0f, status2.IsNight() ? 1.0f : 0.0f, evaluationVal);
    // Stars need both night and a clear sky. Halfway from a clear dusk to a clear night they stand
    // at 0.5; on a rainy night they are at 0.
    sky->Set("stars", night * clear);
}

// All year

void SceneStaticSetting::Bind(Binder& bind) {
    BIND_FIELDS(bind, envCubemap, rippleTex, rippleFactors, snowDTex, snowMTex, snowFactors);
}

void SceneStaticSetting::Init() const {
    // Without a picture of its own the scene leaves the present one in place. The textures below
    // are handed on even when they are null.
    if (envCubemap) ShaderValues::ForAll().Set("reflectionMap", envCubemap);
    SceneGlobalProps::RippleTex.Set(rippleTex);
    SceneGlobalProps::RippleFactors.Set(rippleFactors);
    SceneGlobalProps::SnowDTex.Set(snowDTex);
    SceneGlobalProps::SnowMTex.Set(snowMTex);
    SceneGlobalProps::SnowFactors.Set(snowFactors);
}
