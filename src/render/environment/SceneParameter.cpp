/*
 * Fills the tables of season and time from JSON, and weakens colours under weather. A shorter form
 * in the file is spread over the cells that it stands for.
 */
#include "render/environment/SceneParameter.h"

#include <stdexcept>

#include "engine/core/Binder.h"
#include "engine/system/Json.h"

namespace {

template <class T>
void ReadCells(const Json& from, SceneParameter<T>& to) {
    const auto entry = [](const Json& list, int index) -> const Json& {
        if (!list.is_array()) return list;
        if (list.size() != 4) throw std::runtime_error("four values are wanted, or one");
        return list[static_cast<std::size_t>(index)];
    };
    // Only the first element decides. [1, 2, 3, 4] is one day for all seasons; in [[1, 2, 3, 4],
    // 5, 6, 7] the 5 serves the whole summer. An empty list throws, as its size isn't four.
    const bool hasSeasons = from.is_array() && !from.empty() && from.front().is_array();
    for (int season = 0; season < 4; ++season)
        for (int time = 0; time < 4; ++time) {
            T value{};
            ReadValue(entry(hasSeasons ? entry(from, season) : from, time), value);
            to.SetValue({SceneStatus::Season{season}, SceneStatus::Time{time}}, value);
        }
}

}  // namespace

Color ColorParameter::UnderWeather(SceneStatus status, float weather) const {
    const Color value = GetValue(status);
    if (status.weather == SceneStatus::Weather::Normal) return value;
    // Alpha shrinks with the rest, unlike in Dull() of the scene settings.
    return {value.r * weather, value.g * weather, value.b * weather, value.a * weather};
}
Color ColorParameter::LerpWeatherValue(SceneStatus status1, SceneStatus status2, float evaluationVal,
                                       float weather) const {
    return Lerp(UnderWeather(status1, weather), UnderWeather(status2, weather), evaluationVal);
}

void ReadValue(const Json& from, FloatParameter& to) {
    ReadCells(from, to);
}
void ReadValue(const Json& from, ColorParameter& to) {
    ReadCells(from, to);
}
