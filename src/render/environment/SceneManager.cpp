#include "render/environment/SceneManager.h"

#include "engine/core/Binder.h"
#include "engine/core/time/Clock.h"
#include "engine/render/Environment.h"
#include "engine/render/Material.h"
#include "engine/render/Sun.h"

COMPONENT(SceneManager);

namespace {

Ref<SceneManager> instance;

constexpr Color SceneLight::*colors[] = {&SceneLight::sun,     &SceneLight::above, &SceneLight::around,
                                         &SceneLight::below,   &SceneLight::fog,   &SceneLight::top,
                                         &SceneLight::horizon, &SceneLight::bottom};
constexpr float SceneLight::*numbers[] = {&SceneLight::pitch,  &SceneLight::yaw,     &SceneLight::strength,
                                          &SceneLight::shadow, &SceneLight::fogFrom, &SceneLight::fogTo};

float Mix(float from, float to, float share) {
    return from + (to - from) * share;
}
Color Mix(Color from, Color to, float share) {
    return {Mix(from.r, to.r, share), Mix(from.g, to.g, share), Mix(from.b, to.b, share), 1};
}
SceneLight Mix(const SceneLight& from, const SceneLight& to, float share) {
    SceneLight mixed;
    for (const auto color : colors)
        mixed.*color = Mix(from.*color, to.*color, share);
    for (const auto number : numbers)
        mixed.*number = Mix(from.*number, to.*number, share);
    return mixed;
}

Color Tint(Color color, Color tint) {
    return {color.r * tint.r, color.g * tint.g, color.b * tint.b, 1};
}
/// As if clouds had come before it.
Color Dull(Color color, float light) {
    const float grey = (color.r + color.g + color.b) / 3;
    const Color dull = Mix(color, {grey, grey, grey, 1}, 0.7f);
    return Tint(dull, {light, light, light, 1});
}

template <class T>
T At(const std::vector<T>& list, auto place) {
    const auto index = static_cast<std::size_t>(place);
    return index < list.size() ? list[index] : T();
}

}  // namespace

void SceneLight::Bind(Binder& bind) {
    BIND_FIELDS(bind, pitch, yaw, sun, strength, shadow, above, around, below, fog, fogFrom, fogTo, top,
                horizon, bottom);
}
void SeasonLight::Bind(Binder& bind) {
    BIND_FIELDS(bind, sun, sky, height);
}
void SceneManager::Bind(Binder& bind) {
    BIND_FIELDS(bind, times, seasons, m_Weather, TransitionDuration);
}

SceneManager* SceneManager::Instance() {
    return instance && instance->IsActive() ? instance.Get() : nullptr;
}

void SceneManager::Enabled() {
    instance = this;
    SetStatus({});
}

void SceneManager::SetStatus(SceneStatus status) {
    CurrentStatus = status;
    InTransitionStatus = false;
    Apply(LightOf(status));
}

void SceneManager::SetStatus(SceneStatus status, float) {
    if (InTransitionStatus || status == CurrentStatus) return;
    TargetStatus = status;
    TransitionTimer = 0;
    InTransitionStatus = true;
}

void SceneManager::Update() {
    if (!InTransitionStatus) return;
    TransitionTimer += Clock::Delta();
    if (TransitionTimer >= TransitionDuration) return SetStatus(TargetStatus);
    Apply(Mix(LightOf(CurrentStatus), LightOf(TargetStatus), TransitionTimer / TransitionDuration));
}

SceneLight SceneManager::LightOf(SceneStatus status) const {
    SceneLight light = At(times, status.time);
    const SeasonLight season = At(seasons, status.season);
    light.pitch *= season.height;
    light.sun = Tint(light.sun, season.sun);
    for (const auto color : {&SceneLight::above, &SceneLight::fog, &SceneLight::top, &SceneLight::horizon,
                             &SceneLight::bottom}) {
        light.*color = Tint(light.*color, season.sky);
        if (status.weather != SceneStatus::Weather::Normal) light.*color = Dull(light.*color, m_Weather);
    }
    if (status.weather != SceneStatus::Weather::Normal) {
        light.strength *= m_Weather * m_Weather;
        light.shadow *= m_Weather * m_Weather;
    }
    return light;
}

void SceneManager::Apply(const SceneLight& light) const {
    if (Sun* sun = object->Get<Sun>()) {
        sun->color = light.sun;
        sun->strength = light.strength;
        sun->shadowStrength = light.shadow;
        object->transform.SetLocalRotation(Rotation::FromEuler({light.pitch, light.yaw, 0}));
    }
    Environment::AmbientLight() = {light.above, light.around, light.below};
    Environment::GetFog() = {true, light.fog, light.fogFrom, light.fogTo};
    if (const auto& sky = Environment::Sky()) {
        sky->SetColor("top", light.top);
        sky->SetColor("horizon", light.horizon);
        sky->SetColor("bottom", light.bottom);
    }
}
