/*
 * Turns a scene status into light, sky, picture effects, shader switches and sound. SetStatus()
 * with one argument applies a status at once; with two it only notes the target and sets the
 * switches, and Update() then moves the values by LerpStatus() until the one-argument form
 * finishes the change. Status and progress are static, so they outlive a scene, and Enabled()
 * starts them afresh. Disabled() puts the shared effects, switches and sounds back for whatever
 * comes next.
 */
#include "render/environment/SceneManager.h"

#include "engine/core/Binder.h"
#include "engine/core/time/Clock.h"
#include "engine/render/Environment.h"
#include "engine/render/Material.h"
#include "engine/render/Sun.h"
#include "engine/sound/Footsteps.h"
#include "engine/sound/Mixer.h"
#include "render/environment/SceneGlobals.h"

COMPONENT(SceneManager);

namespace {

Ref<SceneManager> instance;

// A flag as a number that glides: false to true at 0.25 gives 0.25, and a flag that is the same at
// both ends stays put.
float Share(bool now, bool then, float done) {
    return Lerp(now ? 1.0f : 0.0f, then ? 1.0f : 0.0f, done);
}

/// What shaders blend by: `done` says how far the change to the second status has come.
void SetFactors(SceneStatus now, SceneStatus then, float done) {
    const float night = Share(now.IsNight(), then.IsNight(), done);
    SceneGlobalProps::NightFactor.Set(night);
    // Summer night to fall night at 0.25 gives (1, 0.25, 0, 0.25).
    SceneGlobalProps::StatusBlendFactors.Set({night, Share(now.InSecondHalf(), then.InSecondHalf(), done),
                                              Share(now.IsWinter(), then.IsWinter(), done), done});
}

/// It is heard as well: it crunches underfoot, and swallows what sounds.
void ShowSnow(bool lies) {
    SceneGlobalKeys::SetWinterKey(lies);
    Footsteps::Cover(lies ? "sounds/StepSnow" : "");
    Mixer::Muffle(lies);
}

}  // namespace

void SceneManager::Bind(Binder& bind) {
    BIND_FIELDS(bind, mainLight, lightSetting, postProcessSetting, skySetting, staticSetting,
                TransitionDuration, m_Weather);
}

SceneManager* SceneManager::Instance() {
    return instance && instance->IsActive() ? instance.Get() : nullptr;
}

void SceneManager::Created() {
    if (!mainLight) mainLight = object->Get<Sun>();
}

/// The scene begins on a spring day, until the clock says more.
void SceneManager::Enabled() {
    instance = this;
    // The sky must be there before SetStatus(), because the sky setting writes its colours into it
    // and leaves them out without one.
    Environment::SetSky(std::make_shared<Material>("Sky"));
    PostEffects::GetBloom().on = PostEffects::GetColorGrading().on = true;
    SceneGlobalKeys::SetRainKey(false);  // over the big map the weather leaves it as it is
    SetStatus({});
    staticSetting.Init();
}

void SceneManager::Disabled() {
    if (instance && instance != this) return;  // another scene has come already
    instance = nullptr;
    PostEffects::GetBloom() = {};
    PostEffects::GetColorGrading() = {};
    SceneGlobalKeys::SetNightKey(false);
    ShowSnow(false);
    SceneGlobalKeys::SetRainKey(false);
    SetFactors({}, {}, 1);  // no snow lies in a cellar that one enters in winter
}

void SceneManager::SetStatus(SceneStatus status) {
    CurrentStatus = status;
    InTransitionStatus = false;
    lightSetting.SetStatus(mainLight, status, m_Weather);
    skySetting.SetStatus(mainLight, status, m_Weather);
    postProcessSetting.SetStatus(PostEffects::GetBloom(), PostEffects::GetColorGrading(), status);
    ShowSnow(status.IsWinter());
    SceneGlobalKeys::SetNightKey(status.IsNight());
    SetFactors(status, status, 1);
}

void SceneManager::SetStatus(SceneStatus status, float) {
    // A request during a change is dropped, not queued, so the caller has to ask again later.
    if (InTransitionStatus || status == CurrentStatus) return;
    TargetStatus = status;
    invTransitionDuration = 1 / TransitionDuration;
    TransitionTimer = 0;
    InTransitionStatus = true;
    SetFactors(CurrentStatus, TargetStatus, 0);
    // Snow and night count as soon as either end has them, so that the factors have something to
    // fade. From winter to spring the snow switch stays on until the closing SetStatus() clears
    // it.
    ShowSnow(CurrentStatus.IsWinter() || TargetStatus.IsWinter());
    SceneGlobalKeys::SetNightKey(CurrentStatus.IsNight() || TargetStatus.IsNight());
}

void SceneManager::Update() {
    instance = this;
    if (!InTransitionStatus) return;
    TransitionTimer += Clock::Delta();
    // With 0.2 seconds the factor is 5, so 0.05 seconds in, a quarter is done.
    const float done = TransitionTimer * invTransitionDuration;
    if (done < 1)
        LerpStatus(done);
    else
        SetStatus(TargetStatus);
}

// Moves values only. The rain switch waits for the closing SetStatus(), so rain that is on its way
// shows in the shaders at the end of the change.
void SceneManager::LerpStatus(float evaluationVal) {
    lightSetting.LerpStatus(mainLight, CurrentStatus, TargetStatus, evaluationVal, m_Weather);
    skySetting.LerpStatus(mainLight, CurrentStatus, TargetStatus, evaluationVal, m_Weather);
    postProcessSetting.LerpStatus(PostEffects::GetBloom(), PostEffects::GetColorGrading(), CurrentStatus,
                                  TargetStatus, evaluationVal);
    SetFactors(CurrentStatus, TargetStatus, evaluationVal);
}
