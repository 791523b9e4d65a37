/*
 * Checks at each update whether the sound may be heard: no WeatherFX exists, and a SeasonsDate, if
 * there is one, fits the current scene. The sound is switched only on a change.
 */
#include "render/environment/FairWeatherSound.h"

#include "engine/sound/SoundSource.h"
#include "render/environment/SceneManager.h"
#include "render/environment/SeasonsDate.h"
#include "render/environment/WeatherFX.h"

COMPONENT(FairWeatherSound);

void FairWeatherSound::Update() {
    auto* sound = object->Get<SoundSource>();
    const auto* date = object->Get<SeasonsDate>();
    const bool isHeard = !WeatherFX::Instance() && (!date || date->IsThere(SceneManager::Current()));
    if (sound && sound->IsActive() != isHeard) sound->SetOn(isHeard);
}
