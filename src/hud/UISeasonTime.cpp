/*
 * Draws the season, its progress and day or night in a loop that feeds itself: Shown refreshes and
 * then schedules itself again after GetUpdateTime. Refresh first works out the countdown from what
 * the previous pass left in the fields, then draws the new values.
 */
#include "hud/UISeasonTime.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/ui/graphics/Image.h"
#include "native/NativeManager.h"
#include "session/TimeComponent.h"
#include "ui/tips/TipOperate.h"

COMPONENT(UISeasonTime);

void UISeasonTime::Bind(Binder& bind) {
    BIND_FIELDS(bind, _seasons, _times, _seasonProgress, _seasonTipOperate, _tipOffset);
    BIND_HANDLERS(bind, BtnClick_OpenSeasonTip);
}

float UISeasonTime::GetUpdateTime() const {
    // 0 means that no countdown is known yet, so the next pass follows without delay. After that
    // 7200 seconds left give a pass a minute, 3600 or fewer one a second.
    if (_secondsToNxtSeason == 0) return 0;
    return _secondsToNxtSeason <= 3600 ? 1 : 60;
}

void UISeasonTime::Shown() {
    if (Native::IsLoaded()) Refresh();
    RefreshAfter(GetUpdateTime());
}

void UISeasonTime::RefreshAfter(float seconds) {
    // Without this a tap on the tip would start a second loop beside the running one.
    _refreshing.Cancel();
    _refreshing = CallLater({WhileShown(), [this] { Shown(); }}, seconds);
}

/// The tip lags behind by one refresh: it tells of what was shown until now.
void UISeasonTime::Refresh() {
    // The row is looked up again when the season has changed or none was found.
    if (!_curSeasonData || _curSeasonData->SeasonType != _curSeason)
        _curSeasonData = GameDataManager::FirstRow<TimeList>(
            [this](const TimeList& row) { return row.SeasonType == _curSeason; });
    TimeComponent* clock = TimeComponent::_Instance();
    if (_dayTimeSeconds == 0)
        _dayTimeSeconds = static_cast<float>(TimeComponent::GetDayMilliseconds::Ask(clock) / 1000);
    if (_curSeasonData) {
        // For a game day of 7200 seconds, a season of 10 days and a bar at 0.75, a quarter is
        // left: 7200 * 2.5 = 18000 seconds.
        const float left = 1 - (_seasonProgress ? _seasonProgress->Fill() : 0);
        _secondsToNxtSeason = static_cast<std::uint64_t>(
            _dayTimeSeconds * (left * static_cast<float>(_curSeasonData->SeasonGameDay)));
        ShowTip();
    }

    const auto [time, unused, season, progress] = TimeComponent::GetSeasonTimeValueN::DoOut(clock);
    if (_times.size() >= 2) {
        // 0 and 1 light the first object, 2 and above the second.
        _times[0]->SetActive(time < 2);
        _times[1]->SetActive(time > 1);
    }
    for (std::size_t i = 0; i < _seasons.size(); ++i)
        _seasons[i]->SetActive(static_cast<std::int32_t>(i) == season);
    if (_seasonProgress) _seasonProgress->SetFill(progress);
    _curSeason = season;
}

void UISeasonTime::ShowTip() const {
    constexpr std::int32_t nextSeasonIn = 1811129;
    if (!_seasonTipOperate) return;
    _seasonTipOperate->UpdateTipData(
        TipType::Text, StringReader::GetString(_curSeasonData->NameId),
        StringReader::GetString(nextSeasonIn, StringReader::GetCountDownTime(_secondsToNxtSeason)));
    _seasonTipOperate->UpdateTipOffset({_tipOffset.x, _tipOffset.y, 0});
    _seasonTipOperate->UpdateTipDataForLoop();
}

/// The next frame refreshes, and so fills the tip that opens.
void UISeasonTime::BtnClick_OpenSeasonTip() {
    RefreshAfter(0);
}
