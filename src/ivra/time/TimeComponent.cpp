#include "ivra/core/Twin.h"
#include "ivra/time/Calendar.h"
#include "ivra/time/ServerTime.h"

namespace {

calendar::Date Today() {
    return calendar::At(servertime::Now());
}

struct TimeComponent : Twin {
    /// Tells the client the time of day and the season, at the start and at each change, and once more a
    /// while later: a scene whose light is changing takes no other. Each day has a weather of its own, also
    /// the one after a device has slept for days.
    void Update(float) override {
        const auto [day, moment, momentDone, season, seasonDone, left] = Today();
        const bool isLater = momentDone > 0.25f;
        if (day == _day && moment == _moment && season == _season && isLater == _isLater) return;
        _day = day;
        _moment = moment;
        _season = season;
        _isLater = isLater;
        Call("UpdateTimeCS", moment, season);
    }

    void GetServerTimeN(std::uint64_t& time) { time = servertime::Now(); }
    void GetUTCTimeC(std::uint64_t& time) { time = servertime::Utc(); }
    void GetTimeZoneN(std::int32_t& hours) { hours = servertime::Zone(); }
    void GetTimeToNextDay(std::uint64_t& time) { time = Today().toNextDay; }
    void GetDayMilliseconds(std::uint64_t& time) { time = calendar::dayLength; }
    void GetSeasonTimeValueN(std::int32_t& moment, float& momentDone, std::int32_t& season,
                             float& seasonDone) {
        const calendar::Date today = Today();
        moment = today.moment;
        momentDone = today.momentDone;
        season = today.season;
        seasonDone = today.seasonDone;
    }

private:
    std::int64_t _day = -1;
    std::int32_t _moment = -1, _season = -1;
    bool _isLater = false;
};

TWIN(TimeComponent) {
    twins.Function("GetServerTimeN", &TimeComponent::GetServerTimeN);
    twins.Function("GetUTCTimeC", &TimeComponent::GetUTCTimeC);
    twins.Function("GetTimeZoneN", &TimeComponent::GetTimeZoneN);
    twins.Function("GetTimeToNextDay", &TimeComponent::GetTimeToNextDay);
    twins.Function("GetDayMilliseconds", &TimeComponent::GetDayMilliseconds);
    twins.Function("GetSeasonTimeValueN", &TimeComponent::GetSeasonTimeValueN);
}

}  // namespace
