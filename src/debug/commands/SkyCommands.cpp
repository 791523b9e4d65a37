// For looking at the village at any hour: `sky winter night rain` shows it so, with the words in any order;
// what isn't named is a sunny spring day. `sky` alone gives the light back to the clock.

#include <algorithm>
#include <sstream>
#include <stdexcept>

#include "engine/core/AtStart.h"
#include "engine/script/Script.h"
#include "render/environment/SeasonsUpDateManager.h"
#include "session/TimeComponent.h"

namespace {

using enum SceneStatus::Weather;

struct Word {
    std::string_view word;
    void (*choose)(TimeComponent::Chosen&);
};
template <auto value>
void Choose(TimeComponent::Chosen& chosen) {
    if constexpr (std::is_same_v<decltype(value), SceneStatus::Season>)
        chosen.status.season = value;
    else
        chosen.status.time = value;
}
/// With its row of the table.
template <auto value, std::int32_t row>
void ChooseWeather(TimeComponent::Chosen& chosen) {
    chosen.status.weather = value;
    chosen.weather = row;
}

constexpr Word words[] = {{"spring", &Choose<SceneStatus::Season::Spring>},
                          {"summer", &Choose<SceneStatus::Season::Summer>},
                          {"fall", &Choose<SceneStatus::Season::Fall>},
                          {"winter", &Choose<SceneStatus::Season::Winter>},
                          {"dawn", &Choose<SceneStatus::Time::Dawn>},
                          {"day", &Choose<SceneStatus::Time::Day>},
                          {"dusk", &Choose<SceneStatus::Time::Dusk>},
                          {"night", &Choose<SceneStatus::Time::Night>},
                          {"sunny", &ChooseWeather<Normal, 1>},
                          {"cloudy", &ChooseWeather<Dark, 2>},
                          {"rain", &ChooseWeather<Rain, 3>},
                          {"snow", &ChooseWeather<Snowing, 4>}};

void ShowSky(const std::string& rest) {
    std::istringstream given(rest);
    TimeComponent::Chosen chosen{{}, 1};
    bool isAny = false;
    for (std::string word; given >> word; isAny = true) {
        const auto* found = std::ranges::find(words, word, &Word::word);
        if (found == std::end(words)) throw std::runtime_error("there is no sky '" + word + "'");
        found->choose(chosen);
    }
    TimeComponent::Choose(isAny ? std::optional(chosen) : std::nullopt);
    if (auto* objects = SeasonsUpDateManager::Instance()) objects->SetSceneStatus();
}

const AtStart skyCommand([] { Script::AddCommand("sky", &ShowSky); });

}  // namespace
