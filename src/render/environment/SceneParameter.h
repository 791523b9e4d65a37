#pragma once

#include <array>

#include "engine/math/Blend.h"
#include "engine/system/JsonFwd.h"
#include "render/environment/SceneStatus.h"

/// One value for each season and time of day. In files it is a single value for all, four for the times of
/// day from dawn on, or four such rows for the seasons from spring on.
template <class T>
class SceneParameter {
public:
    explicit SceneParameter(T value = {}) { _values.fill(value); }

    /// Zero, or black, for a season or time that there isn't.
    T GetValue(SceneStatus status) const {
        const int cell = CellOf(status);
        return cell < 0 ? T{} : _values[static_cast<std::size_t>(cell)];
    }
    void SetValue(SceneStatus status, T value) {
        if (const int cell = CellOf(status); cell >= 0) _values[static_cast<std::size_t>(cell)] = value;
    }
    T LerpValue(SceneStatus status1, SceneStatus status2, float evaluationVal) const {
        return Lerp(GetValue(status1), GetValue(status2), evaluationVal);
    }
    void CopyValue(SceneStatus status1, SceneStatus status2) { SetValue(status2, GetValue(status1)); }

private:
    static int CellOf(SceneStatus status) {
        const auto season = static_cast<int>(status.season), time = static_cast<int>(status.time);
        return season < 0 || season > 3 || time < 0 || time > 3 ? -1 : season * 4 + time;
    }

    std::array<T, 16> _values;
};

using FloatParameter = SceneParameter<float>;

class ColorParameter : public SceneParameter<Color> {
public:
    using SceneParameter::SceneParameter;

    /// Under any weather but the usual one the colour counts by this share.
    Color UnderWeather(SceneStatus status, float weather) const;
    Color LerpWeatherValue(SceneStatus status1, SceneStatus status2, float evaluationVal,
                           float weather) const;
};

void ReadValue(const Json& from, FloatParameter& to);
void ReadValue(const Json& from, ColorParameter& to);
