// What falls from the village's sky.

#include "data/GameDataManager.h"
#include "data/LoadFileManager.h"
#include "events/RegEvent.h"
#include "events/RenderEvents.h"
#include "render/environment/WeatherFX.h"
#include "session/TimeComponent.h"

// Decides anew what should fall and hands it to ShowWeather. Out of SyncServer and with nothing
// chosen, a running effect is taken down; without a forecast the call ends early and leaves the
// effect as it is.
void TimeComponent::UpdateWeather() {
    weatherChange();
    TimeComponent* clock = _Instance();
    if (!clock || !CheckInWorld()) return;
    if (clock->_status != Status::SyncServer && !_chosen) {
        if (WeatherFX* effect = WeatherFX::Instance()) effect->object->Destroy();
        return;
    }
    const auto forecast = GetWeatherForecast();
    if (!_chosen && (!forecast || forecast->empty())) return;
    clock->ShowWeather(WeatherNow());
}

// A chosen weather wins over the forecast, of which only the front entry counts. Empty when there
// is neither.
std::optional<WeatherAbout> TimeComponent::WeatherNow() {
    if (_chosen) return GameDataManager::GetData<WeatherAbout>(_chosen->weather, Key::Row);
    const auto forecast = GetWeatherForecast();
    if (!forecast || forecast->empty()) return {};
    return GameDataManager::GetData<WeatherAbout>(forecast->front(), Key::Full);
}

static void FollowScene(const OnSceneLit&) {
    TimeComponent::UpdateWeather();
}
static const RegEvent listeners[] = {&FollowScene};

void TimeComponent::ShowWeather(const std::optional<WeatherAbout>& weather) {
    if (WeatherFX* effect = WeatherFX::Instance()) {
        // Compared only while an effect exists: once it was taken down, the same row has to load
        // again.
        if (weather && _weatherAbout && weather->Pkey == _weatherAbout->Pkey) return;
        effect->object->Destroy();
    }
    _weatherAbout = weather;
    if (!weather || weather->WeatherTa._String().empty() || _loadingWeather == weather->Pkey) return;
    _loadingWeather = weather->Pkey;
    LoadFileManager::LoadAndInstantiate<Object>(weather->WeatherTa._String(), {}, 0, 1.0f)
        .Completed.Add(
            {this, [this, pkey = weather->Pkey](Object* effect) { HandleWeatherLoaded(pkey, effect); }});
}

// Loads may end out of order. If 5 is asked for while 3 loads, 3 arrives with `_loadingWeather` at
// 5, leaves that mark alone and is destroyed as unwanted; 5 then gets the component.
void TimeComponent::HandleWeatherLoaded(std::int32_t pkey, Object* effect) {
    if (_loadingWeather == pkey) _loadingWeather = 0;
    if (!effect) return;
    const bool isWanted =
        _weatherAbout && _weatherAbout->Pkey == pkey && (_status == Status::SyncServer || _chosen);
    if (isWanted && CheckInWorld() && !WeatherFX::Instance())
        effect->Add<WeatherFX>();
    else
        effect->Destroy();
}
