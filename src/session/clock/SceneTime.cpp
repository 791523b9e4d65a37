// Which season and time of day the scene shows.

#include <tuple>
#include <utility>

#include "data/GameDataManager.h"
#include "data/resources/PlayerHas.h"
#include "engine/core/AtStart.h"
#include "engine/core/Log.h"
#include "engine/script/Script.h"
#include "engine/system/NumberIn.h"
#include "engine/system/Settings.h"
#include "native/TNativeStruct.h"
#include "render/GraphicsPreference.h"
#include "render/environment/LightController.h"
#include "render/environment/SceneManager.h"
#include "render/environment/SeasonsUpDateManager.h"
#include "session/StateManager.h"
#include "session/TimeComponent.h"

namespace {

constexpr const char* forceTimeSync = "ForceTimeSync";

constexpr const char* seasonNames[] = {"Spring", "Summer", "Fall", "Winter"};
constexpr const char* timeNames[] = {"Dawn", "Day", "Dusk", "Night"};
constexpr const char* weatherNames[] = {"Normal", "Rain", "Snowing", "Dark"};

// A negative value becomes a huge `size_t`, so one comparison guards both ends of the table.
// Season 3 gives "Winter", while 4 or -1 is written as a number.
template <class T, std::size_t size>
std::string NameOf(const char* const (&names)[size], T value) {
    const auto place = static_cast<std::size_t>(value);
    return place < size ? names[place] : std::to_string(static_cast<std::int32_t>(value));
}

// Compares exactly: 0.8 is dark and 0.6 is rain, but 0.7 falls through to normal. Snow never
// results from this.
SceneStatus::Weather WeatherOf(float light) {
    if (light == 0.8f) return SceneStatus::Weather::Dark;
    if (light == 0.6f) return SceneStatus::Weather::Rain;
    return SceneStatus::Weather::Normal;
}

}  // namespace

// Keeps what was asked for before `_chosen` replaces it, so that `Choose` can return to it later.
// The light controller is served even without a scene; the scene itself also needs a known
// weather.
void TimeComponent::SetSeasonTime(std::int32_t time, std::int32_t season, bool smooth) {
    _CurMonent = time;
    _CurSeason = season;
    if (_chosen) {
        time = static_cast<std::int32_t>(_chosen->status.time);
        season = static_cast<std::int32_t>(_chosen->status.season);
    }
    const SceneStatus::Season seasonType{season};
    GraphicsPreference::ShowGrassInWinter(seasonType != SceneStatus::Season::Winter);
    LightController* light = LightController::Instance();
    if (light && !light->_IsLockSeasonTime()) {
        light->SetTimeType(time);
        light->SetSeasonType(season);
    }

    TimeComponent* clock = _Instance();
    SceneManager* scene = SceneManager::Instance();
    if (!scene) {
        // Lets `Update` light the next scene as soon as there is one.
        if (clock) clock->_initialSceneManager = false;
        return;
    }
    const auto weather = WeatherNow();
    if (!weather) return;

    SceneStatus status{seasonType, SceneStatus::Time{time}};
    // Under any other light the status keeps its default weather. `SetStatus` must therefore have
    // stored the new `_status` before it calls this.
    if (clock && clock->_status == Status::SyncServer) status.weather = WeatherOf(weather->WeatherLight);
    // Comes last, so a chosen weather wins over the server's, whoever's light it is.
    if (_chosen) status.weather = _chosen->status.weather;
    const std::string seasonName = NameOf(seasonNames, season), timeName = NameOf(timeNames, time);
    Log::Info("<color=red> 季節:{} // 時間:{} // 天氣:{} // WeatherLight:{}</color>", seasonName, timeName,
              NameOf(weatherNames, status.weather), weather->WeatherLight);
    Log::Info("SceneManager.Instance.SetStatus season:{} time:{}", seasonName, timeName);
    if (smooth)
        scene->SetStatus(status, 0);
    else
        scene->SetStatus(status);
    if (auto* objects = SeasonsUpDateManager::Instance()) objects->SetStatus(status);
}

// Plays the remembered time and season again: with a choice they are overridden on the way, with
// none they show once more.
void TimeComponent::Choose(std::optional<Chosen> chosen) {
    _chosen = chosen;
    SetSeasonTime(_CurMonent, _CurSeason, false);
    UpdateWeather();
}

// The status is settled first, so `_CurMonent` and `_CurSeason` are already right when a new scene
// gets its light. The flag makes that happen once for each scene, and it falls again while there
// is none.
void TimeComponent::Update() {
    NativeSingleton::Update();
    SceneLightSetting::isBigMap = StateManager::IsState<StateBigMap>();
    SceneLightSetting::isGuidedFarm = StateManager::IsState<StateGuideFarm>();
    UpdateStatus();
    if (!SceneManager::Instance()) {
        _initialSceneManager = false;
    } else if (!std::exchange(_initialSceneManager, true)) {
        SetSeasonTime(_CurMonent, _CurSeason, false);
    }
}

// The values are stored under any status. If they arrive during a cut-scene, they wait until
// `SetStatus` goes back to `SyncServer` and shows them.
void TimeComponent::UpdateTimeCS(std::int32_t moment, std::int32_t season) {
    _ServerMonent = moment;
    _ServerSeason = season;
    if (_status == Status::SyncServer) SetSeasonTime(_ServerMonent, _ServerSeason, true);
    UpdateWeather();
}

// Whose light it is

void TimeComponent::UpdateStatus() {
    // The first match wins: making a character goes before a cut-scene, and a cut-scene before the
    // first quest.
    SetStatus(CheckAvatar()           ? Status::CreatePlayer
              : _Timeline             ? Status::Timeline
              : CheckDoingNoobQuest() ? Status::NoobQuest
                                      : Status::SyncServer);
}

void TimeComponent::SetStatus(Status status) {
    // Stores the new status before the light is set, because `SetSeasonTime` reads it. An
    // unchanged status ends here, so calling this each frame costs little, but new `_Timeline`
    // values during a running cut-scene aren't picked up.
    if (std::exchange(_status, status) == status) return;
    switch (status) {
        case Status::CreatePlayer:
        case Status::NoobQuest:
            SetSeasonTime(static_cast<std::int32_t>(SceneStatus::Time::Day),
                          static_cast<std::int32_t>(SceneStatus::Season::Spring), false);
            break;
        case Status::Timeline:
            SetSeasonTime(_TimelineMonent, _TimelineSeason, false);
            break;
        case Status::SyncServer:
            SetSeasonTime(_ServerMonent, _ServerSeason, true);
            break;
    }
    UpdateWeather();  // it comes and goes with the clock's light
}

/// Not under a roof: such a place has light of its own, which the clock leaves alone.
bool TimeComponent::CheckInWorld() {
    // Without a light controller nothing counts as locked, and the state alone decides.
    const LightController* light = LightController::Instance();
    return StateManager::IsState<StateBasicControl>() && !(light && light->_IsLockSeasonTime());
}
bool TimeComponent::CheckAvatar() {
    return StateManager::IsState<StateAvatar>();
}

// The quest's id is read once, and only after the game data is loaded, so an early call can't
// store a wrong answer. A missing id is kept as -1, which saves reading it again. The setting is
// asked each time, so `TimeSync` takes effect at once.
bool TimeComponent::CheckDoingNoobQuest() {
    constexpr std::int32_t firstQuest = 74, none = -1;
    if (!GameDataManager::IsLoaded() || Settings::GetInt(forceTimeSync) != 0) return false;
    if (_noobQuestID == 0) {
        _noobQuestID = GameDataManager::GetVariableInteger(firstQuest, 0);
        if (_noobQuestID == 0) _noobQuestID = none;
    }
    return _noobQuestID > 0 && PlayerHas(Owned::Quest, _noobQuestID) == 0;
}

static const AtStart timeCommand([] { Script::AddCommand("timesync", &TimeComponent::TimeSync); });

void TimeComponent::TimeSync(std::span<const std::string> args) {
    // The first argument is the command itself, the second its value.
    if (args.size() < 2) return;
    // What isn't a number counts as 0, the same as switching it off.
    Settings::SetInt(forceTimeSync, NumberIn<std::int32_t>(args[1]).value_or(0));
    if (_Instance()) _Instance()->UpdateStatus();
    UpdateWeather();
    Log::Info("{} {}", args[0], args[1]);
}
